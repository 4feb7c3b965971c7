#pragma once

#include "source/Features/BattleView/IVadovView.h"

namespace Quib {

namespace BattleView {
class SceneManager;
}
class AnimationManager;
class BattleAssets;
class BattleEffectFeedbackManager;
class CameraManager;
class CharacterManager;
class FeedbackManager;
class MaestroSceneObject;
class MirrorCameraController;
class PropManager;
class QuibAnimationCommandHandler;
class QuibAnimationView;
class QuibInputHandler;
class QuibSceneView;
class QuibUIView;
class ReactionManager;
class SkillManager;
class VadovViewLoader;
class VfxManager;
enum class EStage : int32_t;
struct SkillInfo;

// A skill that begins, and the fighters involved, by unique ids.
struct RunSkillData {
  std::string SkillId;  // the name of its Animation
  std::string AttackerId;
  std::vector<std::string> DefenderIds;                    // the targets in the other team
  std::vector<std::string> AllyIds, EnemyIds, NemesisIds;  // highlighted before the skill plays
};

// The battle as the player sees it: a stage, and the parts that run it. The parts call each other:
// `_view.Effects->Play…`.
class QuibVadovView : public IVadovView {
 public:
  const Engine::Ref<MaestroSceneObject> Root;

  // In the order of construction; they are destroyed in reverse. None may use another one in its constructor.
  const Engine::Owned<BattleAssets> Assets;
  const Engine::Owned<QuibSceneView> Objects;  // by name
  const Engine::Owned<CharacterManager> Characters;
  const Engine::Owned<BattleView::SceneManager> Places;
  const Engine::Owned<MirrorCameraController> MirrorCameras;
  const Engine::Owned<CameraManager> Cameras;
  const Engine::Owned<QuibAnimationView> Clips;
  const Engine::Owned<AnimationManager> Animations;  // by the names of states such as "idle"
  const Engine::Owned<SkillManager> Skills;
  const Engine::Owned<ReactionManager> Reactions;
  const Engine::Owned<VfxManager> Effects;
  const Engine::Owned<PropManager> Props;
  const Engine::Owned<QuibUIView> Interface;
  const Engine::Owned<BattleEffectFeedbackManager> EffectFeedback;
  const Engine::Owned<FeedbackManager> Feedback;
  const Engine::Owned<QuibAnimationCommandHandler> Commands;
  const Engine::Owned<VadovViewLoader> Loader;
  const Engine::Owned<QuibInputHandler> Input;

  explicit QuibVadovView(MaestroSceneObject& root);
  ~QuibVadovView() override;

  void HandleEvent(const Battle::BaseVadovFlowEvent& flowEvent) override;
  void WaitForInput(const Battle::WaitForInputVadovFlowEvent& inputRequest) override;
  EAutoPlayBehavior GetAutoPlayBehavior() const override;
  void ResetScene() override;

  void RunSkill(const RunSkillData& skill);  // does nothing if the stage doesn't know the skill
  void SetStage(EStage stage);
  void SetAttacker(const std::string& id);  // the fighter in the middle of the stage; empty: none
  void SetDefenders(const std::vector<std::string>& ids);
  void SetTimedBusyState(float seconds);  // in battle time, which fast forward shortens
  void AddStatusBars(const std::vector<Battle::VadovCharacter*>& characters);
  // Adds props until there is one for each place named `helperId`. Does nothing if `assetId` is no prop.
  void PrepareMultitargetHelper(const std::string& assetId, const std::string& helperId);

 private:
  Engine::Routine PlaySkill(RunSkillData skill, std::shared_ptr<const SkillInfo> info);
  Engine::Routine StayBusy(float seconds);
  Engine::Routine CreateStatusBars(std::vector<Battle::VadovCharacter*> characters);
  void EnterCloseUp();

  bool _isInCloseUp = false;
  bool _isSkillSeen = false;  // since the last ResetScene
  bool _hasStatusBars = false;
};

}  // namespace Quib
