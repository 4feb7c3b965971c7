#pragma once

namespace Quib {

// A message: the game has tried to load a newer catalogue. Anything that was derived from the old one has to be
// updated.
struct DataModelUpdated {};

}  // namespace Quib
