#include "source/Features/BattleView/Loading/VfxLoader.h"

#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Features/BattleView/Effects/VfxComponents.h"
#include "source/Features/BattleView/Loading/StageData.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"

namespace Quib {

// The effect is inactive until it is played.
static VfxSceneObject& CreateVfx(const Engine::Ref<Engine::SceneObject>& model) {
  Engine::SceneObject& object = Engine::Copy(model);
  object.SetActive(false);
  if (!object.Find<IVadovVfxComponent>()) object.Add<OneShotVfxComponent>();
  object.Require<FollowerComponent>();
  auto& vfx = object.Require<VfxSceneObject>();
  vfx.RenderAtParticleLayer = true;
  return vfx;
}

VfxLoader::Loading VfxLoader::LoadVfx(const std::string& vfxId) {
  return LoadSpecialBuffVfx(AssetBundlePaths::VadovVfxsDataLocalPath + vfxId + ".asset");
}

VfxLoader::Loading VfxLoader::LoadSpecialBuffVfx(const std::string& assetPath) {
  Loading loading;
  _assets.Load<VfxImplNew>(assetPath).WhenDone(
      Engine::Bind(this, [loading](const Engine::Ref<VfxImplNew>& effect) mutable {
        loading.Finish(effect && effect->Template ? Engine::Ref(CreateVfx(effect->Template)) : nullptr);
      }));
  return loading;
}

}  // namespace Quib
