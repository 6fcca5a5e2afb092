#pragma once

#include <filesystem>
#include <iosfwd>

namespace engine {

class Host;

// Plays a script: one command a line, texts with blanks in double quotes, # begins a comment. `game --help`
// lists the commands.
//
//     wait-for gallery
//     press "Buttons"
//     expect counter "3 clicks"
//     shot buttons.png
//
// Prints what goes wrong with the line's number, and returns false then.
bool RunScript(Host& host, const std::filesystem::path& file, std::ostream& out);
// Whether the script needs real graphics.
bool ScriptTakesPictures(const std::filesystem::path& file);
void PrintScriptCommands(std::ostream& out);

}  // namespace engine
