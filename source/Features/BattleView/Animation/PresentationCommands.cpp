// The commands of clips for a skill's presentation, such as effects, sounds and light.
#include "engine/render/Renderer.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/Scenes/GameObjectUtils.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Cameras/QuibAudioView.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewExceptions.h"
#include "source/Features/BattleView/Effects/VfxManager.h"
#include "source/Features/BattleView/Stage/BaseSceneObject.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"
#include "source/Features/BattleView/Stage/VadovRimLightController.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

static const AnimationCommand _vfx("vfx", {2}, [](CommandCall& call) {
  const std::string place = call.GetHelperName(call[1]);
  call.TrySetMirrorCamera(place);
  if (call.HasWord(2, "fixed")) {
    call.View.Effects->PlayVfxOneShotAtPosition(call[0], place);
  } else {
    call.View.Effects->PlayVfxOneShotAndFollow(call[0], place);
  }
});

static const AnimationCommand _audio("audio", {1, 2}, [](CommandCall& call) {
  const auto source = call.Count() > 1 ? call.GetSceneObject(call[1], /*excludeHelpers=*/true) : nullptr;
  if (source) {
    The<QuibAudioView>()->Play3DAudio(call[0], source->RenderPosition(), /*repeat=*/false);
  } else {
    The<QuibAudioView>()->Play2DAudio(call[0], /*repeat=*/false);
  }
});

// ---- Light

static const AnimationCommand _ambiance("ambiance", {2}, [](CommandCall& call) {
  const auto seconds = call.Number(1);
  if (!seconds) throw InvalidCommandArgumentsException(call.Name, call.Arguments);
  MessageRouter::RaiseMessage(AmbianceContext{call[0], *seconds, AmbianceContext::EOrigin::AnimationTrigger});
});

static const AnimationCommand _rimLight("rimlight", {}, [](CommandCall& call) {
  RimLightParsedArguments light;
  std::string problem;
  if (!light.TryParseArguments(call.Arguments, problem)) throw InvalidCommandArgumentsException(problem);
  for (const auto& object : call.GetSceneObjects(Engine::EnumName(light.Target), /*excludeHelpers=*/true)) {
    if (const auto controller = object->GetSceneComponentOfType<VadovRimLightController>()) controller->Animate(light);
  }
});

// Without a type, "fade" covers the screen in a circle, or uncovers a covered one.
static const AnimationCommand _fade("fade", {0, 1}, [](CommandCall& call) {
  static const std::map<std::string, std::string> types = {{"circle", "FADE_CIRCLE"},
                                                           {"top", "FADE_TOP_DOWN"},
                                                           {"down", "FADE_DOWN_TOP"},
                                                           {"left", "FADE_LEFT_RIGHT"},
                                                           {"right", "FADE_RIGHT_LEFT"}};
  bool& isCovered = call.View.Commands->IsScreenCovered;
  const std::string type = call.Count() ? call[0] : isCovered ? "out" : "circle";
  isCovered = type != "out";
  if (!isCovered) return MessageRouter::RaiseMessage(FadeCommandMessage{.FadeOut = true});
  if (const auto found = types.find(type); found != types.end())
    MessageRouter::RaiseMessage(FadeCommandMessage{.FadeType = found->second});
});

// ---- The order of drawing, and the camera

static int32_t NeedInteger(const CommandCall& call, size_t index) {
  const auto number = call.Integer(index);
  if (!number) throw InvalidCommandArgumentsException(call[index] + " must be an integer");
  return *number;
}

static const AnimationCommand _sortingLayer("sorting_layer", {2}, [](CommandCall& call) {
  const int32_t order = NeedInteger(call, 0);
  const auto object = call.View.Objects->GetSceneObject(call[1], /*excludeHelpers=*/true);
  if (!object.As<SceneActor>()) return;
  for (Engine::Renderer* renderer : object->EngineObject().FindAllBelow<Engine::Renderer>(/*includeInactive=*/true)) {
    const auto& materials = renderer->SharedMaterials;
    const bool isStencil =
        !materials.empty() && materials[0] && Engine::ToLower(materials[0]->Name).find("stencil") != std::string::npos;
    if (!isStencil) renderer->SortingOrder = order;
  }
});
static const AnimationCommand _layer("layer", {2}, [](CommandCall& call) {
  const int32_t layer = NeedInteger(call, 1);
  const auto object = call.View.Objects->GetSceneObject(call[0], /*excludeHelpers=*/false);
  if (object) Morvent::GameObjectUtils::SetLayerRecursive(object->EngineObject(), layer);
});

}  // namespace Quib
