#pragma once

#include <map>

#include "source/Features/Tutorial/Markers/MarkerBehaviours.h"

namespace Quib {

struct TutorialStepConfig;
enum class ETutorialMarkerBehaviour : int32_t;

// A marked object, and the behaviours that the tutorial has added to it.
struct TutorialMarkerEntry {
  Engine::Ref<ITutorialMarker> Marker;
  // Stored separately, because the marker may be destroyed before its object.
  Engine::Ref<Engine::SceneObject> SceneObject;

  explicit TutorialMarkerEntry(ITutorialMarker& marker) : Marker(marker), SceneObject(marker.GetSceneObject()) {}
  template <class T>
  void AddBehaviour() {  // does nothing if the object has such a behaviour
    if (!SceneObject->Find<T>()) _behaviours.push_back(&SceneObject->Add<T>());
  }
  template <class T>
  bool HasBehaviour() const {  // looks only at those that the tutorial has added
    return std::ranges::any_of(_behaviours, [](const auto& behaviour) { return bool(behaviour.template As<T>()); });
  }
  void AddBehaviour(ETutorialMarkerBehaviour kind);
  void Restore();

 private:
  std::vector<Engine::Ref<BaseTutorialMarkerBehavior>> _behaviours;
};

// All marked objects that exist now, by their names.
class TutorialMarkerRegistry {
 public:
  // Taken: another object has the name, and keeps it.
  enum class Registration : uint8_t { Refused, Known, Added, Taken, Replaced };

  Registration Register(ITutorialMarker& marker, bool overwritesExisting);
  bool Unregister(const ITutorialMarker& marker);      // false: the name belongs to another object
  TutorialMarkerEntry* Find(const std::string& name);  // null: there is no such object now
  void DropGone();
  void Clear() { _entries.clear(); }

  bool AreThere(const TutorialStepConfig& moment);   // whether all objects that the moment needs exist
  bool IsDeadEnd(const TutorialStepConfig& moment);  // whether a tap has to end the moment, and none can
  void Apply(const TutorialStepConfig& moment);
  void Restore();

 private:
  std::map<std::string, TutorialMarkerEntry> _entries;
};

}  // namespace Quib
