// The commands of clips that move fighters, places and cameras, and that mark the moment of a hit.
#include <ranges>

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Animation/QuibAnimationView.h"
#include "source/Features/BattleView/Animation/ReactionManager.h"
#include "source/Features/BattleView/Cameras/MirrorCameraController.h"
#include "source/Features/BattleView/Cameras/StageComponent.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Director/VadovViewExceptions.h"
#include "source/Features/BattleView/Feedback/FeedbackManager.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/Stage/CameraManager.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"
#include "source/Features/BattleView/Stage/SceneManager.h"
#include "source/Features/BattleView/StageMessages.h"

namespace Quib {

using Morvent::MessageRouter;

// ---- Moving to another place

static void Attach(const ISceneObject& object, const Engine::Ref<HelperComponent>& place) {
  if (const auto smooth = object.GetSceneComponentOfType<SmoothComponent>()) return smooth->ResetTargetHelper(place);
  object.EngineObject().Require<FollowerComponent>().SetTargetHelper(place);
}

// Moves all followers to the place, or each to its own place if there are several.
static void Follow(const CommandCall& call) {
  const auto places = call.GetHelpers(call[1]);
  call.TrySetMirrorCamera(call[1]);
  call.View.PrepareMultitargetHelper(call[0], call[1]);
  const auto followers = call.GetSceneObjects(call[0], /*excludeHelpers=*/true);
  for (size_t i = 0; i < followers.size(); ++i) {
    if (places.size() == 1 || i < places.size()) Attach(*followers[i], places.size() == 1 ? places[0] : places[i]);
  }
}
static const AnimationCommand _follow("follow", {2, 2}, [](CommandCall& call) { Follow(call); });

static Engine::Ref<ISceneObject> Need(const CommandCall& call, const std::string& name, bool excludeHelpers) {
  const auto object = call.View.Objects->GetSceneObject(name, excludeHelpers);
  if (!object) throw SceneObjectNotFoundException(call.Name, name);
  return object;
}
static Engine::Ref<FollowerComponent> NeedFollower(const CommandCall& call) {
  const auto follower = Need(call, call[0], /*excludeHelpers=*/true)->GetSceneComponentOfType<FollowerComponent>();
  if (!follower) throw FollowerObjectNotFoundException(call[0] + " can't be moved");
  return follower;
}

// "glide shot AttackerVfx1 DefRef 0.2": the object, from, to, seconds. Optional arguments, in this order: the fraction
// of the path to move; "stay", otherwise the object returns; "in", "out" or "linear".
static void Glide(const CommandCall& call) {
  const auto follower = NeedFollower(call);
  const auto from = Need(call, call[1], /*excludeHelpers=*/false), to = Need(call, call[2], /*excludeHelpers=*/false);
  const auto duration = call.Number(3);
  if (!duration) throw Engine::FormatError(call[3] + " isn't a time");
  const float pathScale = call.Number(4).value_or(1);
  bool isReturning = true;
  char interpolation = 'l';
  for (size_t i = call.Number(4) ? 5 : 4; i < call.Count(); ++i) {
    const char first = call[i][0];
    if (i == 6 || first == 'l' || first == 'i' || first == 'o') {
      interpolation = first;
    } else {
      isReturning = !call.HasWord(i, "stay");
    }
  }
  follower->GlidePosition(*from, *to, *duration, isReturning, pathScale, interpolation);
}
static const AnimationCommand _glide("glide", {4, 7}, [](CommandCall& call) { Glide(call); });

// Moves the attacker's place, and the attacker with it, to where `aim` is seen, or back if `aim` has no value. Waits
// one frame, until the other commands of the same text have moved the places that this one reads.
static Engine::Routine Leap(Engine::Ref<QuibVadovView> view, Engine::Ref<HelperComponent> place,
                            std::optional<Engine::Ref<ISceneObject>> aim) {
  co_await Engine::NextFrame();
  if (!view || !place) co_return;
  Engine::SceneObject& moved = place->Owner();
  if (!aim) moved.SetPosition(view->Places->GetAttackerPosition());
  if (!aim || !*aim) co_return;
  Engine::Vector3 path = (*aim)->RenderPosition() - place->SceneObject().RenderPosition();
  if (place->SceneObject().Layer() == VadovViewConstants::DefenderSceneLayer()) path.X = -path.X;
  moved.SetPosition(moved.Position() + path);
}
static const AnimationCommand _leap("leap", {0, 1}, [](CommandCall& call) {
  const QuibSceneView& objects = *call.View.Objects;
  std::optional<Engine::Ref<ISceneObject>> aim;
  if (call.Count() == 0 || call[0] != "back") {
    aim = call.Count() ? objects.GetSceneObject(call[0], /*excludeHelpers=*/false) : nullptr;
    if (!*aim) aim = objects.GetSceneObject(Engine::EnumName(EHelper::DefenderFront), /*excludeHelpers=*/false);
  }
  Morvent::EventProxy::StartCoroutine(Leap(call.View, objects.GetHelper(EHelper::Attacker), aim));
});

static const AnimationCommand _aim("aim", {2, 2},
                                   [](CommandCall& call) { call.View.Places->AimObject(call[0], call[1]); });
static const AnimationCommand _aimReset("aimreset", {1, 2}, [](CommandCall& call) {
  const auto follower = NeedFollower(call);
  follower->ResetToDefault();
  follower->SetDefaultSmoothTime();  // ResetToDefault does this only for an object with a default place
  if (const auto seconds = call.Number(1)) follower->SetSmoothTime(*seconds);
});

// ---- The stage and its cameras

static const AnimationCommand _enter("enter", {1, 1}, [](CommandCall& call) {
  const auto stage = Engine::EnumValue<EStage>(call[0], /*ignoreCase=*/true);
  if (!stage) throw Engine::ArgumentError(call[0] + " isn't a stage");
  call.View.SetStage(*stage);
});
static const AnimationCommand _show("show", {1, 1}, [](CommandCall& call) {
  const bool isOwnPlace = call[0] == "attacker" || call[0] == "defender";
  call.View.Cameras->SetCamera(isOwnPlace ? call[0] + "camera" : call[0]);
});

// ---- Playing clips. The skill continues when they have ended; only `play defender` isn't waited for

static const AnimationCommand _play("play", {2}, [](CommandCall& call) {
  const auto hasWord = [&](const char* word) {
    return std::ranges::any_of(std::views::iota(size_t(2), call.Count()),
                               [&](size_t i) { return call.HasWord(i, word); });
  };
  if (hasWord("multi")) call.View.PrepareMultitargetHelper(call[0], Engine::EnumName(EHelper::Defender));
  for (const auto& object : call.GetSceneObjects(call[0], /*excludeHelpers=*/true)) {
    call.View.MirrorCameras->TrySetMirrorCamera(*object);
    call.View.Animations->PlayAnimation(*object, call[1], /*useBlend=*/!hasWord("noblend"),
                                        /*needToWait=*/!call.HasWord(0, "defender"));
  }
});
static const AnimationCommand _reaction("reaction", {1, 1}, [](CommandCall& call) {
  if (call[0] == "attacker") call.View.Reactions->ExecuteAttackerReaction();
  if (call[0] == "defender") call.View.Reactions->ExecuteDefendersReactions();
});
static const AnimationCommand _endClip("endclip", {0, 0}, [](CommandCall& call) {
  MessageRouter::RaiseMessage(SetRetraceAmbianceMessage());
  call.View.Clips->ForceEndClip();
});

// ---- The moment of a hit: its numbers appear

static const AnimationCommand _damage("damage", {}, [](CommandCall& call) {
  if (call.Count() == 0) return call.View.Feedback->FlushFeedbacks();
  call.View.Feedback->FlushFeedbacks(call.Integer(0).value_or(0));
});
static const AnimationCommand _damageDelayed("damagedelayed", {}, [](CommandCall& call) {
  call.View.Feedback->FlushFeedbacksDelayed(call.Number(0).value_or(0));
});

}  // namespace Quib
