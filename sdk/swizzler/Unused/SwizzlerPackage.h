#pragma once

#include "engine/core/Type.h"

namespace Kestrix::Swizzler {

ENUM(BrisomiSwizzlerLogLevel, BrisomiSwizzlerLogLevelNone, BrisomiSwizzlerLogLevelInfo, BrisomiSwizzlerLogLevelError);

// Native methods can't be replaced on this platform, and whoever asks which ones are is told so.
struct SwizzlingManager {
  static std::string GetSwizzledMethodsJsonDictionary() { return R"({"UnsupportedPlatform":"unsupported:Platform:"})"; }
  static void SetLogLevel(BrisomiSwizzlerLogLevel) {}
};

}  // namespace Kestrix::Swizzler
