#pragma once

#include <set>
#include <string>

// What loaded scenes name and nobody has, a line each: properties, commands, operations, UI states; a missing
// EventSystem too. A player hears of none of them.
std::set<std::string> UnknownNames();
std::set<std::string> UnknownNamesIn(const std::string& state);  // only in the views that it shows
