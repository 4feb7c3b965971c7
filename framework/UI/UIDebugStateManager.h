#pragma once

#include <bitset>

#include "engine/core/Type.h"
#include "framework/Locator/Singleton.h"

namespace Morvent {

ENUM(EUIDebugState, ConfigurationLoad = 0, ChangeState = 1);

// Controls the debug messages of the UI framework; off by default.
class UIDebugStateManager : public Singleton<UIDebugStateManager> {
 public:
  void EnableDebug(EUIDebugState flag) { _debugList.set(size_t(flag)); }
  void DisableDebug(EUIDebugState flag) { _debugList.reset(size_t(flag)); }
  bool IsDebugEnabled(EUIDebugState flag) const { return _debugList.test(size_t(flag)); }

 private:
  friend class Singleton<UIDebugStateManager>;
  UIDebugStateManager() = default;
  std::bitset<2> _debugList;
};

}  // namespace Morvent
