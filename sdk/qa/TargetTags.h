#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Engine {
struct Graphic;
}

namespace Kestrix::Pandrel {

// ---- Tags by which a recording finds an object regardless of its name and position

struct AutomationTag : Engine::Component {
  std::string AutomationId() const { return _automationId; }
  bool IsCollection() const { return _isCollection; }

 private:
  std::string _automationId;
  bool _isCollection = false;
  DESCRIBED(AutomationTag)
};

struct NamedTargetTag : Engine::Component {
  std::string TargetName() const { return _targetName; }
  void SetTargetName(const std::string& name) { _targetName = name; }
  static void SetTargetName(Engine::Ref<Engine::SceneObject> object, const std::string& targetName);

 private:
  std::string _targetName;
  DESCRIBED(NamedTargetTag)
};

// An item of a list. A recording finds it by its number.
struct CollectionItemIndexTag : Engine::Component {
  int32_t ComputeIndex(Engine::Ref<Engine::Component> collection) const;  // from 1; -1 if it isn't in the collection
  DESCRIBED(CollectionItemIndexTag)
};
struct CollectionTargeting {
  static Engine::Ref<Engine::SceneObject> GetIndexedCollectionItem(const Engine::SceneObject& collectionRoot,
                                                                   int32_t targetIndex);  // from 1
};

struct AutomationDelayer : Engine::Component {  // delays all actions on its object
  float SecondsToWaitBeforeInteraction() const { return _secondsToWaitBeforeInteraction; }

 private:
  float _secondsToWaitBeforeInteraction = 0;
  DESCRIBED(AutomationDelayer)
};
struct PandrelIgnore : Engine::Component {  // excludes its object from the tool
  DESCRIBED(PandrelIgnore)
};

// Adds tags at run time. An object that already has a tag of any kind doesn't get another. Throws ArgumentError without
// an object.
struct TaggingToolsRuntime {
  static void AddAutomationTag(Engine::Ref<Engine::SceneObject> object);
  static void AddNamedTargetTag(Engine::Ref<Engine::SceneObject> object, const std::string& targetName = "");
  static bool HasAnyKindOfTag(Engine::Ref<Engine::SceneObject> object);
};

struct GraphicExtensions {
  // True if it is enabled and no group above makes it transparent.
  static bool IsVisible(const Engine::Ref<Engine::Graphic>& graphic);
  static bool IsVisible(const Engine::Ref<Engine::SceneObject>& object);
};

}  // namespace Kestrix::Pandrel
