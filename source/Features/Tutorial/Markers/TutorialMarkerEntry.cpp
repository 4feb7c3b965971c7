/*
 * Keeps the tutorial's objects by name and gives them the behaviours that a step asks for. Markers
 * enter through Register and leave through Unregister. In between, AreThere tells whether a step's
 * objects are present, Apply adds behaviours and takes them from objects that the step doesn't
 * name, and IsDeadEnd looks at what Apply has added. An entry may outlive its object, so
 * SceneObject is tested before the object is used.
 */
#include "source/Features/Tutorial/Markers/TutorialMarkerEntry.h"

#include <ranges>

#include "source/Features/Tutorial/Markers/HighlightBehaviour.h"
#include "source/Features/Tutorial/TutorialStepConfig.h"

namespace Quib {

// ---- One marked object

void TutorialMarkerEntry::AddBehaviour(ETutorialMarkerBehaviour kind) {
  switch (kind) {
    case ETutorialMarkerBehaviour::Highlight:
      return AddBehaviour<HighlightBehaviour>();
    case ETutorialMarkerBehaviour::AdvanceTutorial:
      return AddBehaviour<AdvanceTutorialBehavior>();
    case ETutorialMarkerBehaviour::AdvanceStepConfig:
      return AddBehaviour<AdvanceStepConfigBehaviour>();
    case ETutorialMarkerBehaviour::Hide:
      return AddBehaviour<HideBehaviour>();
    case ETutorialMarkerBehaviour::LookAt:
      return AddBehaviour<LookAtBehaviour>();
    case ETutorialMarkerBehaviour::None:
    case ETutorialMarkerBehaviour::StopNavAgent:
    case ETutorialMarkerBehaviour::ZoomIn:
      return;
  }
}

void TutorialMarkerEntry::Restore() {
  // Goes by what is on the object, not by _behaviours, so it also releases behaviours that this
  // entry didn't add.
  for (auto* behaviour : std::views::reverse(SceneObject->FindAll<BaseTutorialMarkerBehavior>())) behaviour->Release();
  _behaviours.clear();
}

// ---- All marked objects

TutorialMarkerEntry* TutorialMarkerRegistry::Find(const std::string& name) {
  const auto entry = _entries.find(name);
  return entry != _entries.end() && entry->second.SceneObject ? &entry->second : nullptr;
}

void TutorialMarkerRegistry::DropGone() {
  std::erase_if(_entries, [](const auto& entry) { return !entry.second.SceneObject; });
}

TutorialMarkerRegistry::Registration TutorialMarkerRegistry::Register(ITutorialMarker& marker,
                                                                      bool overwritesExisting) {
  const std::string name = marker.GetMarker();
  if (name.empty()) return Registration::Refused;
  // try_emplace leaves an existing entry untouched, so the old object can still be compared and
  // restored below.
  const auto [entry, isNew] = _entries.try_emplace(name, marker);
  if (isNew) return Registration::Added;
  if (entry->second.SceneObject == marker.GetSceneObject()) return Registration::Known;
  if (!overwritesExisting) return Registration::Taken;
  // The old object loses its behaviours first, because the assignment drops the entry's reference
  // to it.
  if (entry->second.SceneObject) entry->second.Restore();
  entry->second = TutorialMarkerEntry(marker);
  return Registration::Replaced;
}

bool TutorialMarkerRegistry::Unregister(const ITutorialMarker& marker) {
  const auto entry = _entries.find(marker.GetMarker());
  // If a second object has taken over the name, a late call from the first finds the other object
  // here and must leave its entry alone.
  if (entry == _entries.end() || !(entry->second.SceneObject == marker.GetSceneObject())) return false;
  if (entry->second.SceneObject) entry->second.Restore();
  _entries.erase(entry);
  return true;
}

bool TutorialMarkerRegistry::AreThere(const TutorialStepConfig& moment) {
  const auto isThere = [this](const TutorialStepMarkerConfig& wanted) {
    const TutorialMarkerEntry* entry = Find(wanted.Marker);
    return entry && entry->SceneObject->IsActiveInScene();
  };
  const bool hasArrow =
      moment.ArrowBehaviour != ETutorialArrowBehaviour::NoArrow && !moment.ArrowReferenceMarker.empty();
  // Marked objects must be active, but the arrow's target only has to exist. A step with neither
  // markers nor an arrow passes, since all_of is true for an empty list.
  return std::ranges::all_of(moment.Markers, isThere) && (!hasArrow || Find(moment.ArrowReferenceMarker));
}

bool TutorialMarkerRegistry::IsDeadEnd(const TutorialStepConfig& moment) {
  bool hasDeadButton = false;
  for (const TutorialStepMarkerConfig& wanted : moment.Markers) {
    const TutorialMarkerEntry* entry = Find(wanted.Marker);
    if (!entry || !entry->HasBehaviour<AdvanceTutorialBehavior>()) continue;
    const auto button = entry->SceneObject->Find<Engine::Control>();
    // One usable button is enough to go on: with one disabled and one enabled the answer is false,
    // with two disabled it is true. An object without a Control counts as usable.
    if (!button || button->IsInteractable()) return false;
    hasDeadButton = true;
  }
  return hasDeadButton;
}

void TutorialMarkerRegistry::Apply(const TutorialStepConfig& moment) {
  for (auto& [name, entry] : _entries) {
    if (!entry.SceneObject) continue;
    const auto wanted = std::ranges::find(moment.Markers, name, &TutorialStepMarkerConfig::Marker);
    if (wanted == moment.Markers.end()) {
      entry.Restore();
      continue;
    }
    for (const auto kind : wanted->Behaviours) entry.AddBehaviour(kind);
  }
}

void TutorialMarkerRegistry::Restore() {
  for (auto& entry : _entries | std::views::values) {
    if (entry.SceneObject) entry.Restore();
  }
}

}  // namespace Quib
