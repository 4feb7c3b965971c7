#include "source/Features/BattleView/Director/QuibVadovView.h"

#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Animation/QuibAnimationView.h"
#include "source/Features/BattleView/Animation/ReactionManager.h"
#include "source/Features/BattleView/Cameras/MirrorCameraController.h"
#include "source/Features/BattleView/Director/QuibInputHandler.h"
#include "source/Features/BattleView/Director/QuibUIView.h"
#include "source/Features/BattleView/Effects/PropManager.h"
#include "source/Features/BattleView/Effects/VfxManager.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackManager.h"
#include "source/Features/BattleView/Feedback/FeedbackManager.h"
#include "source/Features/BattleView/Loading/BattleAssets.h"
#include "source/Features/BattleView/Loading/VadovViewLoader.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/Stage/CameraManager.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/Stage/SceneManager.h"

namespace Quib {

QuibVadovView::QuibVadovView(MaestroSceneObject& root)
    : Root(root),
      Assets(Engine::MakeOwned<BattleAssets>()),
      Objects(Engine::MakeOwned<QuibSceneView>(*this)),
      Characters(Engine::MakeOwned<CharacterManager>(*this)),
      Places(Engine::MakeOwned<BattleView::SceneManager>(*this)),
      MirrorCameras(Engine::MakeOwned<MirrorCameraController>(*this)),
      Cameras(Engine::MakeOwned<CameraManager>(*this)),
      Clips(Engine::MakeOwned<QuibAnimationView>(*this)),
      Animations(Engine::MakeOwned<AnimationManager>(*this)),
      Skills(Engine::MakeOwned<SkillManager>(*this)),
      Reactions(Engine::MakeOwned<ReactionManager>(*this)),
      Effects(Engine::MakeOwned<VfxManager>(*this)),
      Props(Engine::MakeOwned<PropManager>(*this)),
      Interface(Engine::MakeOwned<QuibUIView>(*this)),
      EffectFeedback(Engine::MakeOwned<BattleEffectFeedbackManager>(*this)),
      Feedback(Engine::MakeOwned<FeedbackManager>(*this)),
      Commands(Engine::MakeOwned<QuibAnimationCommandHandler>(*this)),
      Loader(Engine::MakeOwned<VadovViewLoader>(*this)),
      Input(Engine::MakeOwned<QuibInputHandler>(*this)) {}

QuibVadovView::~QuibVadovView() = default;

void QuibVadovView::HandleEvent(const Battle::BaseVadovFlowEvent&) { Engine::NotBuilt("QuibVadovView::HandleEvent"); }
void QuibVadovView::WaitForInput(const Battle::WaitForInputVadovFlowEvent&) {
  Engine::NotBuilt("QuibVadovView::WaitForInput");
}
EAutoPlayBehavior QuibVadovView::GetAutoPlayBehavior() const { Engine::NotBuilt("QuibVadovView::GetAutoPlayBehavior"); }
void QuibVadovView::ResetScene() { Engine::NotBuilt("QuibVadovView::ResetScene"); }
void QuibVadovView::RunSkill(RunSkillData) { Engine::NotBuilt("QuibVadovView::RunSkill"); }
void QuibVadovView::SetStage(EStage) { Engine::NotBuilt("QuibVadovView::SetStage"); }
void QuibVadovView::SetTimedBusyState(float) { Engine::NotBuilt("QuibVadovView::SetTimedBusyState"); }
void QuibVadovView::PrepareMultitargetHelper(const std::string&, const std::string&) {
  Engine::NotBuilt("QuibVadovView::PrepareMultitargetHelper");
}

}  // namespace Quib
