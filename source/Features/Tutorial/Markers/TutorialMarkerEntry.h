#pragma once

#include <map>

#include "source/Features/Tutorial/Markers/MarkerBehaviours.h"

namespace Quib {

struct TutorialStepConfig;
enum class ETutorialMarkerBehaviour : int32_t;

// A marked object, and what the tutorial has it do.
struct TutorialMarkerEntry {
  Engine::Ref<ITutorialMarker> Marker;
  Engine::Ref<Engine::SceneObject> SceneObject;  // kept apart: a marker may go before its object

  explicit TutorialMarkerEntry(ITutorialMarker& marker) : Marker(marker), SceneObject(marker.GetSceneObject()) {}
  template <class T>
  void AddBehaviour() {  // unless the object has one
    if (!SceneObject->Find<T>()) _behaviours.push_back(&SceneObject->Add<T>());
  }
  template <class T>
  bool HasBehaviour() const {  // that the tutorial has added
    return std::ranges::any_of(_behaviours, [](const auto& behaviour) { return bool(behaviour.template As<T>()); });
  }
  void AddBehaviour(ETutorialMarkerBehaviour kind);
  void Restore();

 private:
  std::vector<Engine::Ref<BaseTutorialMarkerBehavior>> _behaviours;
};

// All marked objects that are there, by their names.
class TutorialMarkerRegistry {
 public:
  enum class Answer : uint8_t { Refused, Known, Added, Taken, Replaced };  // Taken: by another object, which stays

  Answer Register(ITutorialMarker& marker, bool overwritesExisting);
  bool Unregister(const ITutorialMarker& marker);      // false: another object has that name
  TutorialMarkerEntry* Find(const std::string& name);  // null: it isn't there
  void DropGone();
  void Clear() { _entries.clear(); }

  bool AreThere(const TutorialStepConfig& moment);  // all that it needs
  bool Apply(const TutorialStepConfig& moment);     // whether any of them does anything
  void Restore();

 private:
  std::map<std::string, TutorialMarkerEntry> _entries;
};

}  // namespace Quib
