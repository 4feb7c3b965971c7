#include "source/Features/BattleView/Loading/VfxLoader.h"

#include "source/Features/BattleView/Effects/VfxSceneObject.h"

namespace Quib {

VfxLoader::Loading VfxLoader::LoadVfx(const std::string&) { Engine::NotBuilt("VfxLoader::LoadVfx"); }
VfxLoader::Loading VfxLoader::LoadSpecialBuffVfx(const std::string&) {
  Engine::NotBuilt("VfxLoader::LoadSpecialBuffVfx");
}

}  // namespace Quib
