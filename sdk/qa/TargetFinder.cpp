#include "sdk/qa/TargetFinder.h"

#include "engine/assets/Scenes.h"
#include "engine/core/Error.h"
#include "engine/device/Device.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Hits.h"
#include "engine/ui/Pointer.h"
#include "sdk/qa/PandrelCommand.h"
#include "sdk/qa/TargetTags.h"

namespace Kestrix::Pandrel {

using Engine::EventSystem;
using Engine::Label;
using Engine::Ref;
using Engine::SceneObject;
using Engine::UiRect;
using Engine::Vector2;

static bool IsOnScreen(Vector2 place) {
  const auto& device = Engine::Device();
  return Engine::Rect{0, 0, float(device.ScreenWidth), float(device.ScreenHeight)}.Contains(place);
}

// True if the label is readable. A label that lets taps through, such as a sign in the scenery, counts only if it isn't
// faded.
static bool IsUncovered(const Label& label) {
  const Vector2 place = EventSystem::MiddleOf(label.GetRect());
  if (!IsOnScreen(place)) return false;
  const auto hits = Engine::GraphicsAt(place);
  const auto top =
      std::ranges::find_if(hits, [&](const Engine::Hit& hit) { return hit.IsTouched || hit.Object == &label.Owner(); });
  return top != hits.end() && top->Object == &label.Owner() && (top->IsTouched || top->Alpha == 1);
}
static bool IsUncovered(const UiRect& button) {  // a hit on one of its children counts, too
  const Vector2 place = EventSystem::MiddleOf(button);
  const auto hits = EventSystem::HitsAt(place);
  return IsOnScreen(place) && !hits.empty() && hits[0]->IsBelow(button.Owner());
}

// Checks the texts first, since it is slow to find out whether a label is covered.
template <class F>
static std::vector<Label*> FindLabels(F isWanted) {
  auto labels = Engine::Scenes::FindAll<Label>();
  std::erase_if(labels, [&](const Label* label) { return !isWanted(*label) || !IsUncovered(*label); });
  return labels;
}

std::vector<Label*> TargetFinder::Labels() {
  return FindLabels([](const Label& label) { return !label.Text.empty(); });
}
std::vector<Label*> TargetFinder::Labels(const std::string& text) {
  return FindLabels([&text](const Label& label) { return label.Text == text || label.PlainText() == text; });
}

static std::vector<UiRect*> FindVisible(const std::string& target) {
  std::vector<UiRect*> visible;
  for (const Label* label : TargetFinder::Labels(target)) visible.push_back(&label->GetRect());
  if (!visible.empty()) return visible;
  for (UiRect* rect : Engine::Scenes::FindAll<UiRect>()) {
    if (rect->Owner().Name == target && IsUncovered(*rect)) visible.push_back(rect);
  }
  return visible;
}

std::vector<Vector2> TargetFinder::Places(const std::string& target) {
  std::vector<Vector2> places;
  for (const UiRect* rect : FindVisible(target)) places.push_back(EventSystem::MiddleOf(*rect));
  return places;
}

Vector2 TargetFinder::PlaceOf(const std::string& target) {
  const auto places = Places(target);
  if (places.empty()) throw Engine::MissingError("Nothing visible is called " + target + " here.");
  return places[0];
}

// ---- The target of a command

template <class Tag>
static Ref<SceneObject> FindTagged(std::string (Tag::*name)() const, const std::string& wanted) {
  for (const Tag* tag : Engine::Scenes::FindAll<Tag>()) {
    if ((tag->*name)() == wanted) return tag->Owner();
  }
  return {};
}
static Ref<SceneObject> FindByPath(const std::string& path) {
  const size_t end = path.find('/');
  const Ref<SceneObject> first = Engine::Scenes::FindObject(path.substr(0, end));
  return end == std::string::npos || !first ? first : first->Child(path.substr(end + 1));
}

static Target FindByText(const PandrelCommand& command) {
  auto visible = FindVisible(command.TargetText);
  std::erase_if(visible, [](const UiRect* rect) { return rect->Owner().FindAbove<PandrelIgnore>() != nullptr; });
  const size_t index = size_t(std::max(command.TargetIndex, 1)) - 1;
  return index < visible.size() ? Target{visible[index]->Owner(), EventSystem::MiddleOf(*visible[index])} : Target();
}

Target TargetFinder::Find(const PandrelCommand& command) {
  Ref<SceneObject> object;
  if (!command.TargetAutomationId.empty()) {
    object = FindTagged(&AutomationTag::AutomationId, command.TargetAutomationId);
  } else if (!command.TargetNamedTag.empty()) {
    object = FindTagged(&NamedTargetTag::TargetName, command.TargetNamedTag);
  } else if (command.TargetHierarchyPath && command.TargetHierarchyPath->Depth() > 0) {
    object = command.TargetHierarchyPath->Find();
  } else if (!command.TargetPath.empty()) {
    object = FindByPath(command.TargetPath);
  } else {
    return command.TargetText.empty() ? Target() : FindByText(command);
  }
  if (object && command.TargetIndex > 0) {
    object = CollectionTargeting::GetIndexedCollectionItem(*object, command.TargetIndex);
  }
  if (!object || !object->IsActiveInScene()) return {};
  if (const Ref<UiRect> rect = object->Find<UiRect>()) {
    if (command.AwaitTargetVisible && !IsUncovered(*rect)) return {};
    return {object, EventSystem::MiddleOf(*rect)};
  }
  const auto camera = Engine::Camera::Main();
  return {object, camera ? camera->ToScreen(object->Position()) : Vector2()};
}

// Returns the object that receives a tap at this place.
static SceneObject* TappedAt(Vector2 place) {
  const auto hits = EventSystem::HitsAt(place);
  for (SceneObject* object = hits.empty() ? nullptr : hits[0]; object; object = object->Parent().Get()) {
    if (object->Find<Engine::IClickHandler>()) return object;
  }
  return nullptr;
}

std::vector<Target> TargetFinder::Buttons() {
  std::vector<Target> buttons;
  for (UiRect* rect : Engine::Scenes::FindAll<UiRect>()) {
    if (!rect->Owner().Find<Engine::IClickHandler>()) continue;
    const Vector2 place = EventSystem::MiddleOf(*rect);
    if (IsOnScreen(place) && TappedAt(place) == &rect->Owner()) buttons.push_back({rect->Owner(), place});
  }
  return buttons;
}

bool TargetFinder::IsDisabledAt(Vector2 place) {
  const SceneObject* tapped = TappedAt(place);
  const auto control = tapped ? tapped->Find<Engine::Control>() : nullptr;
  return control && !control->IsInteractable();
}

bool TargetFinder::SetTargetAt(Vector2 place, PandrelCommand& command) {
  SceneObject* tapped = TappedAt(place);
  if (!tapped || IsDisabledAt(place)) return false;
  std::vector<std::string> names;
  for (const Label* label : tapped->FindAllBelow<Label>()) names.push_back(label->PlainText());
  names.push_back(tapped->Name);
  std::ranges::stable_partition(names, [](const std::string& text) {  // texts with digits last: they change
    return std::ranges::none_of(text, [](char c) { return c >= '0' && c <= '9'; });
  });
  for (const std::string& name : names) {
    const auto places = name.empty() ? std::vector<Vector2>() : Places(name);
    const auto own = std::ranges::find(places, tapped, &TappedAt);
    if (own == places.end()) continue;
    command.TargetText = name;
    command.TargetIndex = own == places.begin() ? 0 : int32_t(own - places.begin()) + 1;
    return true;
  }
  command.TargetHierarchyPath = std::make_shared<HierarchyPath>(*tapped);
  return true;
}

}  // namespace Kestrix::Pandrel
