#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/driver/driver.h"
#include "engine/driver/host.h"
#include "engine/views/element.h"

namespace engine {

// A screen of 1080 by 1920 without graphics, and a folder for view files that a test writes.
class ViewTest : public testing::Test {
protected:
    ViewTest() : assets_(Roots(folder_)), player_(host_) {}
    ~ViewTest() override { std::filesystem::remove_all(folder_); }

    void Write(const std::string& name, const std::string& text) {
        std::filesystem::create_directories(folder_ / "views");
        std::ofstream(folder_ / "views" / (name + ".xml")) << text;
        assets_.Refresh();
    }
    // Makes a view from the text and shows it.
    Node& Show(const std::string& text) {
        const std::string name = "Test" + std::to_string(++views_);
        Write(name, text);
        Node& view = host_.Views().Create(name, host_.Ui().Root());
        host_.RunFrame();
        return view;
    }
    RectTransform& Box(const std::string& name) { return RectTransform::Of(*host_.Ui().Root().Find(name)); }
    // The place in the whole screen, from the top left corner.
    Rect Place(const std::string& name) {
        const Rect bounds = Box(name).WorldBounds();
        return {bounds.x + 540, 960 - bounds.Max().y, bounds.width, bounds.height};
    }

    Host host_{{.headless = true, .graphics = false}};

private:
    static std::vector<std::filesystem::path> Roots(std::filesystem::path& folder) {
        std::string pattern = (std::filesystem::temp_directory_path() / "views.XXXXXX").string();
        folder = mkdtemp(pattern.data());
        auto roots = Assets::DefaultRoots();
        roots.insert(roots.begin(), folder);
        return roots;
    }

    std::filesystem::path folder_;
    Assets assets_;
    int views_ = 0;

protected:
    Driver player_;
    int edits_ = 0;
};

}  // namespace engine
