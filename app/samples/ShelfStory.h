#pragma once

#include <iosfwd>

// Plays the sample scene, Assets/Samples/shelf, in words: a scripted player reads, and what would be on the screen is
// drawn in letters.
void TellShelf(std::ostream& out);
