#pragma once

#include "engine/core/Type.h"

namespace Kestrix::Swizzler {

ENUM(BrisomiSwizzlerLogLevel, BrisomiSwizzlerLogLevelNone, BrisomiSwizzlerLogLevelInfo, BrisomiSwizzlerLogLevelError);

// Reports that no native methods are replaced, since this platform doesn't support that.
struct SwizzlingManager {
  static std::string GetSwizzledMethodsJsonDictionary() { return R"({"UnsupportedPlatform":"unsupported:Platform:"})"; }
  static void SetLogLevel(BrisomiSwizzlerLogLevel) {}
};

}  // namespace Kestrix::Swizzler
