#pragma once

namespace Quib {

// A message: the catalogue was reloaded. Anything that was derived from the old one has to be updated.
struct DataModelUpdated {};

}  // namespace Quib
