#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Quib {

// A message to the player, by the keys of its texts. Authored data can contain one, too.
struct MessageBoxHelper {
  std::string MsgLocKey, DialogueTitleLocKey;
  void ShowMessageBox(Engine::Callback<void()> onOkClick = {}, Engine::Callback<void()> onCloseClick = {}) const;
  RECORD(MessageBoxHelper)
};

}  // namespace Quib
