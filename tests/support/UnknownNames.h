#pragma once

#include <set>
#include <string>

// What loaded scenes name and nobody has, a line each: properties, commands, operations, UI states; a missing
// EventSystem too. The game is silent about them, since whoever has the name may still come.
std::set<std::string> UnknownNames();
