#include "sdk/qa/TargetFinder.h"

#include "engine/assets/Scenes.h"
#include "engine/core/Error.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace Kestrix::Pandrel {

using Engine::EventSystem;
using Engine::Label;
using Engine::UiRect;
using Engine::Vector2;

// A label has to be hit itself: what lies on it could hide it. A button is hit by way of its parts, too.
static bool IsUncovered(const Label& label) {
  const auto hits = EventSystem::HitsAt(EventSystem::MiddleOf(label.GetRect()));
  return !hits.empty() && hits[0] == &label.Owner();
}
static bool IsUncovered(const UiRect& button) {
  const auto hits = EventSystem::HitsAt(EventSystem::MiddleOf(button));
  return !hits.empty() && hits[0]->IsBelow(button.Owner());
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
