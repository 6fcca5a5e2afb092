#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>
#include <string>
#include <vector>

namespace {

// The lines on which a client's method is handed a lambda that captures something and has no Guard around it.
std::vector<int> UnguardedCallbacks(const std::string& source) {
    static const std::regex call(R"([cC]lient(\(\)|_)?(\.|->)\w+\($)");
    std::vector<int> lines;
    for (auto at = source.find("lient"); at != std::string::npos; at = source.find("lient", at + 1)) {
        const auto open = source.find('(', source.compare(at + 5, 2, "()") == 0 ? at + 7 : at);
        if (at == 0 || open == std::string::npos || !std::regex_match(source.substr(at - 1, open - at + 2), call))
            continue;
        char before = '(';
        int depth = 1;
        for (auto i = open + 1; depth > 0 && i + 1 < source.size(); ++i) {
            const char c = source[i];
            if (c == '[' && depth == 1 && (before == '(' || before == ',') && source[i + 1] != ']')
                lines.push_back(1 + static_cast<int>(std::count(source.data(), source.data() + i, '\n')));
            depth += (c == '(' || c == '{') - (c == ')' || c == '}');
            if (c != ' ' && c != '\n') before = c;
        }
    }
    return lines;
}

TEST(Callbacks, NoScreenHandsAClientACallbackThatCouldOutliveIt) {
    ASSERT_EQ(UnguardedCallbacks("Provider().GearClient().RemoveGear(ids[0], Guard([this] { Draw(); }),\n"
                                 "    [this](auto) { Close(); });"),
              std::vector{2});
    for (const auto& file : std::filesystem::recursive_directory_iterator(HC_SOURCE_DIR "/src/ui")) {
        if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
        std::stringstream source;
        source << std::ifstream(file.path()).rdbuf();
        for (const int line : UnguardedCallbacks(source.str()))
            ADD_FAILURE() << file.path().string() << ":" << line << ": wrap the callback in Guard(…), or use a Reply";
    }
}

}  // namespace
