#pragma once

#include <set>
#include <string>

// What loaded scenes name and nobody has, a line each: properties, commands, operations, UI states; a missing
// EventSystem too. The game is silent about them, since whoever has the name may still come.
std::set<std::string> UnknownNames();
std::set<std::string> UnknownNamesIn(const std::string& state);  // only in the views that it shows
