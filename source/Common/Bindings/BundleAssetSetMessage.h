#pragma once

namespace Quib {

// Message: in this frame, pictures from content bundles were set, which may have changed the size of their elements.
struct BundleAssetSetMessage {};

}  // namespace Quib
