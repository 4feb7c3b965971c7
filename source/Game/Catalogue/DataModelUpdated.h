#pragma once

namespace Quib {

// A message: the catalogue may have changed. Anything that was derived from it has to be updated.
struct DataModelUpdated {};

}  // namespace Quib
