#pragma once

#include <set>
#include <string>

// Returns the unknown names in all loaded scenes, one per line: properties, commands, operations, UI states; also a
// missing EventSystem. The game itself ignores these errors.
std::set<std::string> UnknownNames();
std::set<std::string> UnknownNamesIn(const std::string& state);  // checks only the views of this state
