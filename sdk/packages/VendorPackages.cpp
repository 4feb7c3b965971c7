// Modules that consist only of a vendor's library or of functions for other modules. They are in the list of packages,
// but have nothing to start.
#include "sdk/core/Packages.h"

namespace Kestrix {

static const Packages::Entry<> _swizzler(85, "com.brisomi.sdk.swizzler", "swizzler", "1.0.0");
static const Packages::Entry<> _facebook(110, "com.kestrix.sdk.facebook", "facebook", "17.0.1-1.0.0");
static const Packages::Entry<> _gpgs(140, "com.kestrix.sdk.gpgs", "gpgs", "0.11.1-1.0.0");
static const Packages::Entry<> _msgPack(140, "com.kestrix.sdk.msgpack", "msgpack", "2.4.59-1.0.2");
static const Packages::Entry<> _signInWithApple(180, "com.kestrix.sdk.signinwithapple", "siwa", "1.1.0");

}  // namespace Kestrix
