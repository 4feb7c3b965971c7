#pragma once

#include "source/Features/BattleView/Loading/BattleAssets.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Scenes/SceneInitializationBase.h"

namespace Quib {

class BattleSfxSetup;
class MaestroSceneObject;
struct VadovMaestroInput;

// Builds the battle of its scene from the mode's settings: rules, view and director. A battle without a stage is
// written to the log. Another component of this object may then choose for the player, otherwise a menu appears.
class VadovMaestroInitialization : public SceneInitializationBase<VadovMaestroInitializationFinishedMessage> {
 public:
  ~VadovMaestroInitialization() override;
  void HandleDestruction() override;

 protected:
  void Initialize(Engine::Callback<void()> onInitCompleted) override {
    StartRoutine(Build(std::move(onInitCompleted)));
  }
  VadovMaestroInitializationFinishedMessage CreateMessageFinishMessage() override;

 private:
  Engine::Routine Build(Engine::Callback<void()> onInitCompleted);
  void CreateVadovMaestro(const VadovMaestroInput& input);
  Engine::Owned<IVadovView> CreateView();
  void SetTheStage(const VadovMaestroInput& input);
  Engine::Routine ShowFog();
  void AddSounds(const VadovMaestroInput& input);
  Engine::Routine AddSound(std::string assetPath);

  Engine::Ref<Quib::BattleSfxSetup> BattleSfxSetup;  // none: the battle has no sounds of its own
  Engine::Ref<MaestroSceneObject> MaestroObject;     // none: the battle has no stage
  BattleAssets _assets;
  Engine::Owned<IVadovView> _vadovView;
  Engine::Owned<VadovMaestro> _vadovMaestro;
  DESCRIBED(VadovMaestroInitialization)
};

}  // namespace Quib
