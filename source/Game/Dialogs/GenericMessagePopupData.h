#pragma once

#include <string>

#include "engine/core/Callback.h"

namespace Quib {

// A message to the player. Buttons without a text show the popup's default.
struct GenericMessagePopupData {
  std::string Title, Message, OkButtonText, CancelButtonText;
  Engine::Callback<void()> OnOkButtonClick, OnCloseButtonClick;
  bool HasCloseButton = false, HasCancelButton = false;
  int32_t SelectedLayer = 0;
};

}  // namespace Quib
