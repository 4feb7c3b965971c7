#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/render/Material.h"

namespace Quib {

// The look of one kind of buff above a fighter.
struct VadovVfxIconConfig {
  Engine::Color BuffBackgroundColor;
  Engine::Ref<Engine::Material> BuffBackgroundMaterial;
  Engine::Ref<Engine::Sprite> BuffBackground, BuffIcon;
  bool outline = false;
  RECORD(VadovVfxIconConfig)
};

// The look of a special buff. Skills refer to it.
class VadovVfxIconConfigAsset : public Engine::DataAsset {
 public:
  Quib::VadovVfxIconConfig VadovVfxIconConfig;
  DESCRIBED(VadovVfxIconConfigAsset)
};

}  // namespace Quib
