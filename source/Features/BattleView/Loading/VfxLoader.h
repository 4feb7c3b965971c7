#pragma once

#include "source/Features/BattleView/Loading/BattleAssets.h"

namespace Quib {

class VfxSceneObject;

// Creates effects from their files, which stay loaded as long as the loader lives. Each call creates a new object, or
// returns null if the effect doesn't exist.
class VfxLoader : public Engine::Object {
 public:
  using Loading = Engine::Operation<Engine::Ref<VfxSceneObject>>;
  Loading LoadVfx(const std::string& vfxId);
  Loading LoadSpecialBuffVfx(const std::string& assetPath);

 private:
  BattleAssets _assets;
};

}  // namespace Quib
