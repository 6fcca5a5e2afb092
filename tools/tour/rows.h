#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/driver/script.h"

namespace tour {

// One screen or state worth seeing, and the way to it:
//
//     mailbox-empty day: without mail; press mailbox
//         expect MailboxView
struct Row {
    struct Step {
        int Line;
        engine::Script::Words Command;
    };

    std::string Family;  // the name of its file
    std::filesystem::path File;
    std::string Name;
    std::string Account;
    std::vector<Step> Steps;
};

// Throws with file and line for what is no row.
std::vector<Row> ReadRows(const std::filesystem::path& file);
// Names are families, rows, "family/row" or files; none stands for all. Throws for one that means nothing.
std::vector<Row> ChooseRows(const std::filesystem::path& folder, const std::vector<std::string>& names);

}  // namespace tour
