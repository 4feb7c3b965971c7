#include "source/Features/BattleView/Feedback/BattleEffectFeedbackManager.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Animation/ReadDecimal.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Feedback/FeedbackEventArgs.h"
#include "source/Features/BattleView/Loading/BattleAssets.h"
#include "source/Features/BattleView/StageMessages.h"

namespace Quib {

using Morvent::EventProxy;
using Morvent::MessageRouter;

BattleEffectFeedbackManager::BattleEffectFeedbackManager(QuibVadovView& view)
    : StagePart(view), SpecialBuffs(view), BossBuffs(view), _poses(view) {
  MessageRouter::AddListener<EnterVadovCameraMessage>(Engine::Bind<&BattleEffectFeedbackManager::HideLooks>(this));
  MessageRouter::AddListener<ExitVadovCameraMessage>(Engine::Bind<&BattleEffectFeedbackManager::ReturnLooks>(this));
  EventProxy::StartCoroutine(LoadTimelines());
}

// ---- The timelines

Engine::Routine BattleEffectFeedbackManager::LoadTimelines() {
  co_await Engine::NextFrame();  // some parts of the view are created after this one
  const auto asset = co_await _view.Assets->Load<BattleEffectFeedbackAsset>(BattleEffectFeedbackAsset::Path);
  if (asset) ReadTimelines(*asset);
}

void BattleEffectFeedbackManager::ReadTimelines(const BattleEffectFeedbackAsset& feedback) {
  _maxVfxPerCharacter = feedback.MaxVfxPerCharacter;
  const auto add = [this](const std::string& effectType, const FeedbackAssetHolder& holder) {
    if (holder.TimelineClip) _timelines.try_emplace(effectType, holder);
  };
  for (const auto& status : feedback.StatusVfxList)
    add(Engine::EnumName(status.StatusEffectType), status.FeedbackAssets);
  for (const auto& effect : feedback.EffectVfxList) add(Engine::EnumName(effect.EffectType), effect.FeedbackAssets);
}

void BattleEffectFeedbackManager::PlayEffectFeedback(const std::string& effectType,
                                                     const Engine::Ref<ISceneObject>& sceneTarget,
                                                     int32_t changeCount) {
  const auto timeline = _timelines.find(effectType);
  if (timeline == _timelines.end() || !sceneTarget) return;
  _feedbacks.push_back({effectType, sceneTarget, changeCount, timeline->second});
}

void BattleEffectFeedbackManager::DispatchFeedbackClips() {
  std::vector<Feedback> feedbacks = std::exchange(_feedbacks, {});
  ChooseVisibleVfx(feedbacks);
  float longest = 0;
  for (Feedback& feedback : feedbacks) {
    longest = std::max(longest, feedback.How.FeedbackWaitDuration);
    EventProxy::StartCoroutine(PlayTimeline(std::move(feedback)));
  }
  _view.SetTimedBusyState(longest);
}

void BattleEffectFeedbackManager::ChooseVisibleVfx(std::vector<Feedback>& feedbacks) const {
  int32_t highest = 0;
  for (const Feedback& feedback : feedbacks) highest = std::max(highest, feedback.How.Priority);
  std::map<std::string, std::set<std::string>> seen;  // the effects that each fighter shows
  for (Feedback& feedback : feedbacks) {
    auto& effects = seen[feedback.Target->Identifier()];
    const bool hasRoom = int32_t(effects.size()) < _maxVfxPerCharacter && !effects.contains(feedback.EffectType);
    feedback.IsSeen = feedback.How.ForcePlay || (hasRoom && feedback.How.Priority == highest);
    if (feedback.IsSeen) effects.insert(feedback.EffectType);
  }
}

// Plays at most one event per frame, so that authors can rely on the order of events.
Engine::Routine BattleEffectFeedbackManager::PlayTimeline(Feedback feedback) {
  const std::vector<Engine::ClipEvent> events = feedback.How.TimelineClip->Events;
  float time = 0;
  for (const Engine::ClipEvent& event : events) {
    while ((time += Engine::Time::Delta()) < event.Time) co_await Engine::NextFrame();
    for (const auto& command : AnimationCommand::Parse(event.Function)) {
      if (feedback.Target) RunCommand(command, feedback);
    }
    co_await Engine::NextFrame();
  }
}

// ---- The commands: "vfx stars once", "mat 0.2 blink 0.1", "idle frozen"

void BattleEffectFeedbackManager::RunCommand(const std::vector<std::string>& command, const Feedback& feedback) {
  const auto is = [&](std::string_view word) { return Engine::CompareText(command[0], word, true) == 0; };
  const auto number = [&](size_t i) { return i < command.size() ? ReadDecimal(command[i]).value_or(0) : 0; };
  if (command.size() > 1 && is("idle"))
    _poses.ChangeIdleAnimation(feedback.Target->Identifier(), command[1], feedback.ChangeCount);
  if (command.size() > 2 && is("vfx")) PlayVfx(command[1], command[2], feedback);
  if (command.size() > 2 && is("mat")) PlayMaterial(command[2], number(1), number(3), feedback);
}

// When an effect ends, its timeline only removes the lasting part, whatever the modifier is.
void BattleEffectFeedbackManager::PlayVfx(const std::string& vfxId, const std::string& modifier,
                                          const Feedback& feedback) {
  const bool useDefaultPosition = modifier == "persist_origin";
  if (modifier == "persist" || useDefaultPosition || feedback.ChangeCount < 0) {
    auto& lasting = _lastingVfx.try_emplace({feedback.EffectType, vfxId}, _view).first->second;
    lasting.UpdateBuffVfx(*feedback.Target, vfxId, feedback.ChangeCount, useDefaultPosition, feedback.IsSeen);
  } else if (modifier == "once" && feedback.IsSeen) {
    _view.Effects->PlayVfxOneShotOnGround(vfxId, *feedback.Target);
  }
}

void BattleEffectFeedbackManager::PlayMaterial(const std::string& modifier, float transition, float hold,
                                               const Feedback& feedback) {
  const PlayMaterialEventArgs change{.EffectColor = feedback.How.ColorChange,
                                     .EffectType = feedback.EffectType,
                                     .ChangeCount = feedback.ChangeCount,
                                     .TransitionDuration = transition,
                                     .BlinkWaitAmount = hold,
                                     .ApplyToEyes = feedback.How.ApplyMaterialToEye};
  MaterialSwapManager& looks = LooksOf(*feedback.Target);
  if (modifier == "blink" && feedback.IsSeen && feedback.ChangeCount >= 0) looks.BlinkColorOnce(change);
  if (modifier != "persist") return;
  if (feedback.IsSeen) {
    looks.UpdatePersistentEffect(change);
  } else {
    looks.UpdatePersistentEffectCount(feedback.EffectType, feedback.ChangeCount, transition);
  }
}

// ---- The look and the pose of fighters

MaterialSwapManager& BattleEffectFeedbackManager::LooksOf(const ISceneObject& fighter) {
  auto& looks = _looks[fighter.Identifier()];
  if (!looks) looks = Engine::MakeOwned<MaterialSwapManager>(fighter.EngineObject());
  return *looks;
}

void BattleEffectFeedbackManager::ChangeShaderMaterials(const ISceneObject& sceneObject, const std::string& effect) {
  LooksOf(sceneObject).ChangeMaterialShader(effect, /*applyToEyes=*/true);
}
void BattleEffectFeedbackManager::ResetShaderMaterials(const ISceneObject& sceneObject) {
  LooksOf(sceneObject).ChangeMaterialShader(/*applyToEyes=*/true);
}

void BattleEffectFeedbackManager::HideLooks(const EnterVadovCameraMessage& closeUp) {
  for (const auto& fighter : closeUp.SelectedCharacters) {
    const auto looks = fighter ? _looks.find(fighter->Identifier()) : _looks.end();
    if (looks == _looks.end()) continue;
    looks->second->ResetDefaultShaders();
    _hiddenLooks.insert(looks->first);
  }
}
void BattleEffectFeedbackManager::ReturnLooks(const ExitVadovCameraMessage&) {
  for (const std::string& fighterId : std::exchange(_hiddenLooks, {})) {
    _looks[fighterId]->ChangeMaterialShader(/*applyToEyes=*/true);
  }
}

void BattleEffectFeedbackManager::SwapIdleAnimation(const Battle::IdleSwapVadovFlowEvent& swap) {
  _poses.SwapIdleAnimation(swap);
}

void BattleEffectFeedbackManager::RemovePersistentBuffFeedback(const ISceneObject& sceneObject) {
  SpecialBuffs.PurgeBuffVfx(sceneObject);
  BossBuffs.PurgeBuffVfx(sceneObject);
  for (auto& [names, vfx] : _lastingVfx) vfx.PurgeBuffVfx(sceneObject);
}

}  // namespace Quib
