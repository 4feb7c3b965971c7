#pragma once

namespace Quib {

// Message: pictures have come out of the content's bundles in this frame, and may have changed the size of their
// elements.
struct BundleAssetSetMessage {};

}  // namespace Quib
