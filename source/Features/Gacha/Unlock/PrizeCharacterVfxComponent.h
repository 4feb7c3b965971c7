#pragma once

#include "source/Features/BattleView/Effects/VfxPool.h"
#include "source/Features/BattleView/Loading/VfxLoader.h"

namespace Quib {

// Plays the effects that a character's clips ask for outside battles: "collection_vfx sparkles FX_loc2".
class PrizeCharacterVfxComponent : public Engine::Component {
 public:
  static constexpr const char* SEND_COMMAND_FUNCTION_NAME = "SendCommand";

  // The callback is also called if some effects can't be loaded.
  void LoadVfxFromAnimatorEvents(Engine::Callback<void()> loaded);
  void SendCommand(const std::string& command);  // called by the clips

 private:
  std::vector<std::string> NamedEffects() const;
  void Attach(const std::string& name, const Engine::Ref<VfxSceneObject>& effect);
  Engine::Ref<Engine::SceneObject> FindTarget(const std::string& name) const;

  VfxPool _vfxPool;
  VfxLoader _vfxLoader;
  size_t _loads = 0;  // the number of loads that still run
  Engine::Callback<void()> _loaded;
  DESCRIBED(PrizeCharacterVfxComponent)
};

}  // namespace Quib
