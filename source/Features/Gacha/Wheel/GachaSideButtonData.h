#pragma once

#include <memory>
#include <string>

#include "engine/core/Callback.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

class GIGacha;

// The button of a wheel.
struct GachaSideButtonData {
  std::string GachaTag;
  std::shared_ptr<GIGacha> Gacha;
  Engine::Callback<void(const std::string& tag)> SelectGachaCallback;
  Engine::Ref<Engine::Sprite> SideButtonImage;  // none until it is loaded
  bool IsRegional = false;                      // opens together with its region
  bool IsToggleEnabled = false;                 // this wheel is selected
  int32_t Weight = 0;                           // the lightest comes first
};

}  // namespace Quib
