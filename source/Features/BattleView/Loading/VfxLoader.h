#pragma once

#include "source/Features/BattleView/Loading/BattleAssets.h"

namespace Quib {

class VfxSceneObject;

// Makes effects from their files, which stay as long as the loader does. Each call makes a new one. Empty: there is none.
class VfxLoader : public Engine::Object {
 public:
  using Loading = Engine::Operation<Engine::Ref<VfxSceneObject>>;
  Loading LoadVfx(const std::string& vfxId);
  Loading LoadSpecialBuffVfx(const std::string& assetPath);

 private:
  BattleAssets _assets;
};

}  // namespace Quib
