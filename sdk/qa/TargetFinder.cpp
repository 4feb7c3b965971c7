#include "sdk/qa/TargetFinder.h"

#include "engine/assets/Scenes.h"
#include "engine/core/Error.h"
#include "engine/device/Device.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace Kestrix::Pandrel {

using Engine::EventSystem;
using Engine::Label;
using Engine::Ref;
using Engine::UiRect;
using Engine::Vector2;

static bool IsOnScreen(Vector2 place) {
  const auto& device = Engine::Device();
  return Engine::Rect{0, 0, float(device.ScreenWidth), float(device.ScreenHeight)}.Contains(place);
}

// Of a label that lets taps through, like a sign in the landscape: no hit tells whether it is faded or cut off.
static bool IsDrawnAt(Vector2 place, const Label& label) {
  const auto groups = label.Owner().FindAllAbove<Engine::CanvasGroup>();
  if (label.ReceivesPointer && std::ranges::all_of(groups, &Engine::CanvasGroup::BlocksPointer)) return false;
  return (groups.empty() || groups[0]->EffectiveAlpha() == 1) &&
         std::ranges::all_of(label.Owner().FindAllAbove<Engine::Mask>(),
                             [place](const Engine::Mask* mask) { return mask->GetRect().Contains(place); });
}

static bool IsUncovered(const Label& label) {
  const Vector2 place = EventSystem::MiddleOf(label.GetRect());
  if (!IsOnScreen(place)) return false;
  const auto hits = EventSystem::HitsAt(place);
  if (!hits.empty() && hits[0] == &label.Owner()) return true;
  return (hits.empty() || label.Owner().IsBelow(*hits[0])) && IsDrawnAt(place, label);
}
static bool IsUncovered(const UiRect& button) {  // hit by way of its parts, too
  const Vector2 place = EventSystem::MiddleOf(button);
  const auto hits = EventSystem::HitsAt(place);
  return IsOnScreen(place) && !hits.empty() && hits[0]->IsBelow(button.Owner());
}

// The texts first: what covers a label is costly to know.
template <class F>
static std::vector<Label*> Find(F isWanted) {
  auto labels = Engine::Scenes::FindAll<Label>();
  std::erase_if(labels, [&](const Label* label) { return !isWanted(*label) || !IsUncovered(*label); });
  return labels;
}

std::vector<Label*> TargetFinder::Labels() {
  return Find([](const Label& label) { return !label.Text.empty(); });
}
std::vector<Label*> TargetFinder::Labels(const std::string& text) {
  return Find([&text](const Label& label) { return label.Text == text || label.PlainText() == text; });
}

std::vector<Vector2> TargetFinder::Places(const std::string& target) {
  std::vector<Vector2> places;
  for (const Label* label : Labels(target)) places.push_back(EventSystem::MiddleOf(label->GetRect()));
  if (!places.empty()) return places;
  for (const UiRect* rect : Engine::Scenes::FindAll<UiRect>()) {
    if (rect->Owner().Name == target && IsUncovered(*rect)) places.push_back(EventSystem::MiddleOf(*rect));
  }
  return places;
}

Vector2 TargetFinder::PlaceOf(const std::string& target) {
  const auto places = Places(target);
  if (places.empty()) throw Engine::MissingError("Nobody can see " + target + " here.");
  return places[0];
}

}  // namespace Kestrix::Pandrel
