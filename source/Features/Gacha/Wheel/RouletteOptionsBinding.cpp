#include "source/Features/Gacha/Wheel/RouletteOptionsBinding.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Graphic.h"
#include "source/Common/Animation/AnimationEventDispatcher.h"
#include "source/Common/Bindings/ListValue.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/Wheel/GachaMask.h"
#include "source/Game/Catalogue/Models/GachaWedge.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(RouletteOptionsBinding, Binding, CommonTemplate, JackpotTemplate, JackpotAnimationEvent,
         JackpotAnimatorTrigger);

// ---- Lifecycle

void RouletteOptionsBinding::HandleEnable() {
  Binding::HandleEnable();
  ListenToClips(true);
}

void RouletteOptionsBinding::HandleDisable() { ListenToClips(false); }

void RouletteOptionsBinding::HandleDestruction() {
  ReleaseInstantiatedObjects();
  Binding::HandleDestruction();
}

void RouletteOptionsBinding::ListenToClips(bool isListening) {
  auto dispatcher = Owner().FindAbove<AnimationEventDispatcher>();
  if (!dispatcher) return;
  const AnimationEventDispatcher::Handler handler = Engine::Bind<&RouletteOptionsBinding::TriggerJackpotAnimator>(this);
  dispatcher->RemoveHandler(handler);
  if (isListening) dispatcher->AddHandler(handler);
}

// ---- Wedges

static bool IsJackpot(const Engine::Any& wedge) { return wedge.Get<GachaWedge>().Type == EGachaWedgeType::Jackpot; }

static bool AreWedges(const Engine::Any& value) {
  if (!IsList(value)) return false;
  for (size_t i = 0; i < value.Count(); ++i) {
    if (!value[i].As<GachaWedge>()) return false;
  }
  return true;
}

void RouletteOptionsBinding::SetValue(const Engine::Any& value) {
  if (value.IsNone()) return ReleaseInstantiatedObjects();
  Binding::SetValue(value);
  if (!AreWedges(value)) throw Engine::ArgumentError("No List<GIGachaWedge> received.");
  GenerateMask(value);
  ReleaseInstantiatedObjects();
  AddWedges(value);
  if (IsActiveAndEnabled()) ListenToClips(true);
}

void RouletteOptionsBinding::GenerateMask(const Engine::Any& wedges) const {
  auto mask = Owner().Find<GachaMask>();
  if (!mask) return;
  std::vector<int32_t> colors;
  for (size_t i = 0; i < wedges.Count(); ++i) colors.push_back(IsJackpot(wedges[i]) ? 2 : i % 2 == 0 ? 1 : 0);
  mask->GenerateMask(colors);
}

void RouletteOptionsBinding::AddWedges(const Engine::Any& wedges) {
  auto layout = Owner().FindBelow<Engine::LayoutGroup>(true);
  Engine::SceneObject& wheel = layout ? layout->Owner() : Owner();
  const auto count = int32_t(wedges.Count());
  for (int32_t i = 0; i < count; ++i) {
    const Engine::Any wedge = wedges[i];
    Engine::SceneObject& object = Engine::Copy(IsJackpot(wedge) ? JackpotTemplate : CommonTemplate, wheel);
    _instantiatedObjects.emplace_back(object);
    object.SetLocalScale({1, 1, 1});
    object.SetLocalAngles({0, 180, 90 - float(i) * 360 / float(count)});  // the wheel is seen from behind
    auto viewModel = object.Find<ViewModel>();
    viewModel->SetData(wedge);
    viewModel->OnShow();
  }
  // The layout spreads its children from the first place to the last. On a wheel these two coincide, so an invisible
  // wedge takes the last one.
  Engine::SceneObject& last = Engine::Copy(CommonTemplate, wheel);
  last.Name = "ExtraWedgeForAlignment";
  for (Engine::Image* image : last.FindAllBelow<Engine::Image>(true)) image->SetEnabled(false);
  _instantiatedObjects.emplace_back(last);
}

void RouletteOptionsBinding::ReleaseInstantiatedObjects() {
  for (const auto& object : std::exchange(_instantiatedObjects, {})) {
    if (!object) continue;
    if (auto viewModel = object->Find<ViewModel>()) viewModel->OnHide();
    Engine::Destroy(object);
  }
}

// ---- The prize

void RouletteOptionsBinding::TriggerJackpotAnimator(const std::string& eventName) {
  if (eventName != JackpotAnimationEvent) return;
  if (!_gachaFacade) _gachaFacade = The<GachaFacade>();
  const auto drop = _gachaFacade->GetNextPendingDropFeedback();
  if (!drop || drop->Index < 0 || size_t(drop->Index) >= _instantiatedObjects.size()) return;
  const auto& wedge = _instantiatedObjects[size_t(drop->Index)];
  auto animator = wedge ? wedge->Find<Engine::Animator>() : nullptr;
  if (animator) animator->SetTrigger(JackpotAnimatorTrigger);
}

}  // namespace Quib
