#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

#include "engine/assets/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Scenes/GameObjectUtils.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Figures/OnDestroyCharacterHelper.h"
#include "source/Features/Characters/Figures/VoiceOverDispatcher.h"
#include "source/Features/Characters/Figures/VoiceOverLoader.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Handle = CharacterObjectFactoryBase::Handle;
using Receiver = Engine::Callback<void(const Handle&)>;

int32_t CharacterObjectFactoryBase::UILayer() { return Engine::Scenes::Layer("UI"); }
int32_t CharacterObjectFactoryBase::CharacterLayer() { return Engine::Scenes::Layer("Character"); }

// ---- Callbacks hold a figure only weakly: it must end when its owner lets go of it

static Handle FindLiving(const std::weak_ptr<CharacterInstanceHandle>& figure) {
  const Handle living = figure.lock();
  return living && !living->Id().empty() ? living : nullptr;
}

// ---- The character's place

static Engine::SceneObject& CharacterContainer() {
  static Engine::Ref<Engine::SceneObject> container;
  if (!container) {
    container = Engine::SceneObject::Create("CharacterContainer");
    Engine::KeepAcrossScenes(*container);
  }
  return *container;
}

static void PutHeadBefore(const Engine::Camera& camera, Engine::SceneObject& instance) {
  const auto head = instance.Child("head_helper");
  if (!head) return;
  const Engine::Vector3 distance = camera.Owner().LocalPosition() - head->LocalPosition();
  instance.SetLocalPosition({distance.X, distance.Y, 0});
  instance.SetLocalScale(head->LocalScale());
}

static Engine::SceneObject& Instantiate(const Engine::Ref<Engine::SceneObject>& model, const FigurePlace& place,
                                        int32_t layer, bool keepsPlaceOfTemplate) {
  auto& instance = Engine::Copy(model, place.ObjectParent ? place.ObjectParent : CharacterContainer());
  if (!keepsPlaceOfTemplate) {
    instance.SetLocalPosition({});
    instance.SetLocalRotation({});
  }
  if (place.LocalScale) instance.SetLocalScale(*place.LocalScale);
  if (place.Camera) PutHeadBefore(*place.Camera, instance);
  instance.Require<VoiceOverDispatcher>();
  Morvent::GameObjectUtils::SetLayerRecursive(instance, layer);
  return instance;
}

// ---- Visibility

// Switches off only renderers, so that all other components work, and returns them for Show.
static std::vector<Engine::Ref<Engine::Renderer>> Hide(const Engine::SceneObject& instance) {
  std::vector<Engine::Ref<Engine::Renderer>> hidden;
  for (Engine::Renderer* renderer : instance.FindAllBelow<Engine::Renderer>(true)) {
    if (!renderer->IsEnabled()) continue;
    renderer->SetEnabled(false);
    hidden.push_back(renderer);
  }
  return hidden;
}
static void Show(const std::vector<Engine::Ref<Engine::Renderer>>& hidden) {
  for (const auto& renderer : hidden) {
    if (renderer) renderer->SetEnabled(true);
  }
}

// ---- From the character's id to the scene

Handle CharacterObjectFactoryBase::BuildCharacter(const std::string& characterId, Receiver shown,
                                                  const FigurePlace& place, int32_t layer, int32_t skin) {
  if (characterId.empty()) throw Engine::ArgumentError("A character needs an id.", "characterId");
  const auto figure = std::make_shared<CharacterInstanceHandle>(characterId);
  const std::weak_ptr<CharacterInstanceHandle> waiting = figure;
  const auto model = The<AssetFacade>()->GetCharacterTemplate(
      characterId, skin,
      Engine::Bind(this,
                   [this, waiting, shown, place, layer](const AssetHandleRef& loaded) {
                     if (const Handle living = FindLiving(waiting)) HandleTemplate(living, loaded, shown, place, layer);
                   }),
      true);
  if (model) {
    figure->AddAssetHandle(model);
  } else {  // the catalogue lacks the character
    Morvent::EventProxy::InvokeNextFrame([waiting, shown] {
      if (FindLiving(waiting)) shown(nullptr);
    });
  }
  return figure;
}

void CharacterObjectFactoryBase::HandleTemplate(const Handle& figure, const AssetHandleRef& loaded,
                                                const Receiver& shown, const FigurePlace& place, int32_t layer) {
  const auto model = loaded->Asset().As<Engine::SceneObject>();
  const bool isPlaceGone = place.ObjectParent.WasSet() && !place.ObjectParent;
  if (!model || isPlaceGone) {
    loaded->Unload();
    shown(nullptr);
    return;
  }
  auto& instance = Instantiate(model, place, layer, KeepsPlaceOfTemplate());
  figure->SetInstance(instance, loaded);
  figure->SetVoice(The<VoiceOverLoader>()->LoadVoiceOver(figure->Id()));
  const std::weak_ptr<CharacterInstanceHandle> waiting = figure;
  instance.Add<OnDestroyCharacterHelper>().OnBeingDestroyed = [waiting](Engine::SceneObject&) {
    if (const Handle living = waiting.lock()) living->Free();
  };
  ProcessInstance(*figure, [waiting, shown, hidden = Hide(instance)] {
    const Handle living = FindLiving(waiting);
    if (!living) return;
    Show(hidden);
    shown(living);
  });
}

void CharacterObjectFactoryBase::ProcessInstance(CharacterInstanceHandle&, Engine::Callback<void()> ready) { ready(); }

void CharacterObjectFactoryBase::OverrideAnimations(CharacterInstanceHandle& figure, EAnimationContext context,
                                                    Engine::Callback<void()> ready) {
  const auto character = AssetFacade::FindModelOf(figure.Id());
  if (!character || !figure.Animator()) return ready();
  const std::string name = EyeAnimationPairOverrideController::GetOverrideName(character->Name());
  if (!EyeAnimationPairOverrideController::IsListed(name)) {
    Morvent::EventProxy::InvokeNextFrame(std::move(ready));  // once the animator has started
    return;
  }
  figure.AddAssetHandle(EyeAnimationPairOverrideController::Load(name, figure.Animator(), context, std::move(ready)));
}

void CharacterObjectFactoryBase::FindWalkSpeed(const std::string& characterId, Engine::Callback<void(float)> found) {
  const auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(characterId);
  if (!character) return;
  The<CharacterFacade>()->GetCharacterConfig(character->Name(), characterId, {},
                                             [found = std::move(found)](const auto& behaviour, const Engine::Any&) {
                                               if (behaviour)
                                                 found(The<CharacterFacade>()->GetCharacterWalkSpeed(behaviour));
                                             });
}

}  // namespace Quib
