#pragma once

namespace Quib {

// A message: the catalogue has come anew. Whoever has worked something out from the old one does it again.
struct DataModelUpdated {};

}  // namespace Quib
