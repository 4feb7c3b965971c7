/*
 * Builds the parts of the battle's stage, connects them and runs the course of a skill. RunSkill
 * clears the stage, then starts PlaySkill, a coroutine that highlights the targets, places the
 * fighters, prepares the props and hands over to the skill's animation. ResetScene brings the
 * stage back to its neutral state, before a skill and also before input if a skill has been shown
 * since the last reset. Each coroutine here holds Busy while it runs. The selected attacker and
 * defenders are kept in Characters and Places, and must be set before Stage2, whose close-up reads
 * them.
 */
#include "source/Features/BattleView/Director/QuibVadovView.h"

#include <ranges>

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Animation/QuibAnimationView.h"
#include "source/Features/BattleView/Animation/ReactionManager.h"
#include "source/Features/BattleView/BossMusicStorage.h"
#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"
#include "source/Features/BattleView/Cameras/MirrorCameraController.h"
#include "source/Features/BattleView/Cameras/StageComponent.h"
#include "source/Features/BattleView/Director/QuibInputHandler.h"
#include "source/Features/BattleView/Director/QuibUIView.h"
#include "source/Features/BattleView/Effects/PropManager.h"
#include "source/Features/BattleView/Effects/VfxManager.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackManager.h"
#include "source/Features/BattleView/Feedback/FeedbackManager.h"
#include "source/Features/BattleView/Loading/BattleAssets.h"
#include "source/Features/BattleView/Loading/VadovSpecialBuffVfxIconStorage.h"
#include "source/Features/BattleView/Loading/VadovViewLoader.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/Stage/CameraManager.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/Stage/SceneManager.h"
#include "source/Features/BattleView/Stage/VadovRimLightController.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Scenes/VadovAmbianceStorage.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::EventProxy;
using Morvent::MessageRouter;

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
      Input(Engine::MakeOwned<QuibInputHandler>(*this)) {
  // Passes the player's decision on through the view's own OnInput, so that listeners need to know
  // only the view and not its input part.
  Input->OnInput.Add(Engine::Bind(
      this, [this](Battle::VadovCharacter& target, const std::string& skillId) { OnInput.Raise(target, skillId); }));
}

QuibVadovView::~QuibVadovView() {
  // The body of a destructor runs before the members are destroyed, so these shared storages are
  // emptied while the parts of the view still exist.
  The<VadovSpecialBuffVfxIconStorage>()->Clear();
  The<VadovAmbianceStorage>()->Clear();
  The<BossMusicStorage>()->Clear();
}

void QuibVadovView::WaitForInput(const Battle::WaitForInputVadovFlowEvent& inputRequest) {
  if (_isSkillSeen) ResetScene();  // a skill at the turn's start leaves its fighters at their last places
  Input->WaitForInput(inputRequest);
}
EAutoPlayBehavior QuibVadovView::GetAutoPlayBehavior() const { return Input->GetAutoPlayBehavior(); }

// ---- Delays before the next event

void QuibVadovView::SetTimedBusyState(float seconds) {
  // Zero or a negative time starts no coroutine, so Busy isn't touched at all.
  if (seconds > 0) EventProxy::StartCoroutine(StayBusy(seconds));
}

Engine::Routine QuibVadovView::StayBusy(float seconds) {
  // A local of the coroutine survives the wait, so the hold lasts until the routine ends.
  const auto hold = Busy.Begin();
  co_await Engine::Seconds(seconds);
}

void QuibVadovView::AddStatusBars(const std::vector<Battle::VadovCharacter*>& characters) {
  // Only the first call has an effect. The flag is set before the coroutine starts, so a later
  // call is ignored even while the bars are still being created or when it brings other
  // characters.
  if (!std::exchange(_hasStatusBars, true)) EventProxy::StartCoroutine(CreateStatusBars(characters));
}

// The list is taken by value because the routine goes on for several frames after the caller's
// vector may be gone. The characters themselves aren't copied and must stay alive until their bars
// are made.
Engine::Routine QuibVadovView::CreateStatusBars(std::vector<Battle::VadovCharacter*> characters) {
  const auto hold = Busy.Begin();
  for (Battle::VadovCharacter* character : characters | std::views::reverse) {
    Interface->AddStatusBar(*character);
    co_await Engine::NextFrame();  // one a frame, since each creates a part of the interface
  }
}

// ---- A skill

void QuibVadovView::RunSkill(const RunSkillData& skill) {
  const auto info = Skills->GetSkillInfo(skill.AttackerId, skill.SkillId);
  // An unknown skill returns before the reset, so the stage keeps its present state.
  if (!info) return;
  ResetScene();
  // This must follow ResetScene, which clears the flag. WaitForInput reads it to decide whether
  // the stage has to be reset again.
  _isSkillSeen = true;
  EventProxy::StartCoroutine(PlaySkill(skill, info));
}

static constexpr float _shortestWait = 0.03f;  // seconds; a shorter one is skipped

// Both parameters are values, since the routine may be suspended in the waits below long after
// RunSkill has returned. The shared pointer keeps the skill's info alive for that time.
Engine::Routine QuibVadovView::PlaySkill(RunSkillData skill, std::shared_ptr<const SkillInfo> info) {
  const auto hold = Busy.Begin();
  Interface->HideSelection();
  // A fade time of 0.02 goes straight on, while 0.5 waits half a second for the marks to fade
  // before the targets are highlighted.
  if (Root->SelectedTargetFadeTime > _shortestWait) co_await Engine::Seconds(Root->SelectedTargetFadeTime);
  Interface->PingVadovTargets(skill.AllyIds, skill.EnemyIds, skill.NemesisIds);
  if (Root->PingTargetDelayBeforeVadov > _shortestWait) co_await Engine::Seconds(Root->PingTargetDelayBeforeVadov);

  Objects->SetDefenderHelperCount(int32_t(skill.DefenderIds.size()));
  SetAttacker(skill.AttackerId);
  SetDefenders(skill.DefenderIds);
  SetStage(EStage::Stage1);
  // The props must be known under the names the clips use before the animation starts at the end
  // of this routine. One of each is requested here; PrepareMultitargetHelper can raise that
  // number.
  for (const auto& [propId, prop] : info->UsedProps) {
    Objects->OverrideSceneObjectId(propId, prop.Id);  // the fighter may use another prop than the clips name
    Animations->RegisterAnimationStates(prop.Id, prop.PropAnimations);
    Props->RequestProps(prop.Id, 1);
  }
  Skills->PlaySkillAnimation(skill.AttackerId, info->VadovId);
}

void QuibVadovView::PrepareMultitargetHelper(const std::string& assetId, const std::string& helperId) {
  // The name is resolved first, so the replacement set up in PlaySkill is the prop that gets
  // counted. If three objects are found under the helper's name, three props are requested;
  // helpers are included because they are the places being counted.
  const std::string propId = Objects->GetOverriddenId(assetId);
  if (!Props->IsProp(propId)) return;
  Props->RequestProps(propId, int32_t(Objects->GetSceneObjects(helperId, /*excludeHelpers=*/false).size()));
}

// ---- The fighters of the current skill

void QuibVadovView::SetAttacker(const std::string& id) {
  // Characters and Places each keep the selection, so both must be told together or they would
  // disagree about who is acting.
  Characters->SetVadovAttacker(id);
  Places->SetAttacker(id);
}

void QuibVadovView::SetDefenders(const std::vector<std::string>& ids) {
  Characters->SetVadovDefenders(ids);
  Places->SetDefenders(ids);
}

void QuibVadovView::ResetScene() {
  _isSkillSeen = false;
  // Going back to Stage1 also ends a close-up that is still open, while the fighters of the skill
  // are still selected.
  SetStage(EStage::Stage1);
  Interface->HideSelection();
  SetAttacker("");
  SetDefenders({});
  Animations->ResetToDefault();
  Places->ResetFollowers();
  Objects->ResetDefenderHelpers();
  Objects->ClearSubHelpers();
  Reactions->ResetReactions();
  Props->ResetProps();
  The<VadovRimLightManager>()->ResetVadovRimLightControllers();
}

void QuibVadovView::SetStage(EStage stage) {
  const auto stageObject = Objects->GetSceneObject(Engine::EnumName(stage), /*excludeHelpers=*/true);
  const auto component = stageObject ? stageObject->GetSceneComponentOfType<StageComponent>() : nullptr;
  // Without a stage object or its component nothing changes: no message is sent, and the close-up
  // flag and the camera stay as they are.
  if (!component) return;
  if (stage == EStage::Stage2) EnterCloseUp();
  // The exchange sends the exit message once for each close-up. Going from Stage1 to Stage1, as
  // repeated resets do, sends none.
  if (stage == EStage::Stage1 && std::exchange(_isInCloseUp, false))
    MessageRouter::RaiseMessage(ExitVadovCameraMessage());
  Cameras->SetCamera(component->MainCamera()->SceneObject().Identifier(), component->MirrorCameraReference());
  const bool isDefenderActing =
      Characters->GetCharacterTeam(Characters->SelectedAttacker()) == Battle::EVadovTeam::Team2;
  // The second argument is true only in Stage2 with an attacker from Team2. The attacker must
  // therefore be set before the stage changes.
  Places->SetStage(component->StageIdentifier(), stage == EStage::Stage2 && isDefenderActing);
}

void QuibVadovView::EnterCloseUp() {
  EnterVadovCameraMessage message;
  // The attacker comes first in the list and the defenders follow in the order they were selected.
  message.SelectedCharacters.push_back(
      Objects->GetSceneObject(Characters->SelectedAttacker(), /*excludeHelpers=*/true));
  for (const std::string& id : Characters->SelectedDefenders()) {
    message.SelectedCharacters.push_back(Objects->GetSceneObject(id, /*excludeHelpers=*/true));
  }
  MessageRouter::RaiseMessage(message);
  _isInCloseUp = true;
}

}  // namespace Quib
