// The compiler says nothing when braces stand in a co_await, and frees twice what they make; so the sources are read.

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

namespace {

// The expressions that are awaited with braces in them. A lambda's body counts too: it is made within the expression.
std::vector<std::string> FindBraces(std::string_view source) {
    constexpr std::string_view Await = "co_await ";
    std::vector<std::string> found;
    for (auto at = source.find(Await); at != std::string_view::npos; at = source.find(Await, at + 1)) {
        const std::string_view expression = source.substr(at, source.find(';', at) - at);
        const auto brace = expression.find('{');
        // `if (co_await Ask()) {` ends before its brace.
        int depth = 0;
        for (const char c : expression.substr(0, brace)) depth += (c == '(') - (c == ')');
        if (brace != std::string_view::npos && depth >= 0) found.emplace_back(expression);
    }
    return found;
}

std::string WithoutComments(const std::filesystem::path& file) {
    std::string source;
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);) source += line.substr(0, line.find("//")) + ' ';
    return source;
}

TEST(CoroutineRules, NoBracesStandInACoAwait) {
    EXPECT_THAT(FindBraces("co_await Move({1, 2}); co_await Move(to); if (co_await Ask()) { Go(); } co_await Size{3};"),
                testing::ElementsAre("co_await Move({1, 2})", "co_await Size{3}"));
    for (const char* folder : {"/src", "/tools"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(std::string(HC_SOURCE_DIR) + folder)) {
            if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
            EXPECT_THAT(FindBraces(WithoutComments(file.path())), testing::IsEmpty())
                << file.path() << ": name the task first, then await it";
        }
    }
}

}  // namespace
