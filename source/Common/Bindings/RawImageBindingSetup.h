#pragma once

#include "engine/render/Texture.h"

namespace Quib {

ENUM(ERawImageBindingState, Off = 0, Loading = 1, On = 2);

// What a raw image shows: nothing, a loading state, or its picture.
struct RawImageBindingSetup {
  ERawImageBindingState RawImageBindingState = ERawImageBindingState::Off;
  Engine::Ref<Engine::Texture> Texture;
  bool operator==(const RawImageBindingSetup&) const = default;

  static const RawImageBindingSetup Off, Loading;
};
inline const RawImageBindingSetup RawImageBindingSetup::Off{ERawImageBindingState::Off, {}};
inline const RawImageBindingSetup RawImageBindingSetup::Loading{ERawImageBindingState::Loading, {}};

}  // namespace Quib
