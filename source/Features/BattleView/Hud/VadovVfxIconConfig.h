#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/render/Material.h"

namespace Quib {

// How one kind of buff looks above a fighter.
struct VadovVfxIconConfig {
  Engine::Color BuffBackgroundColor;
  Engine::Ref<Engine::Material> BuffBackgroundMaterial;
  Engine::Ref<Engine::Sprite> BuffBackground, BuffIcon;
  bool outline = false;
  RECORD(VadovVfxIconConfig)
};

// The look of a special buff. Skills name it.
class VadovVfxIconConfigAsset : public Engine::DataAsset {
 public:
  Quib::VadovVfxIconConfig VadovVfxIconConfig;
  DESCRIBED(VadovVfxIconConfigAsset)
};

}  // namespace Quib
