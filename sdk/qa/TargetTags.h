#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Engine {
struct Graphic;
}

namespace Kestrix::Pandrel {

// ---- By these tags a recording finds an object whatever it is called and wherever it stands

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
  int32_t ComputeIndex(Engine::Ref<Engine::Component> collection) const;  // from 1; elsewhere: -1
  DESCRIBED(CollectionItemIndexTag)
};
struct CollectionTargeting {
  static Engine::Ref<Engine::SceneObject> GetIndexedCollectionItem(const Engine::SceneObject& collectionRoot,
                                                                   int32_t targetIndex);  // from 1
};

struct AutomationDelayer : Engine::Component {  // nothing is done with its object before so much time has passed
  float SecondsToWaitBeforeInteraction() const { return _secondsToWaitBeforeInteraction; }

 private:
  float _secondsToWaitBeforeInteraction = 0;
  DESCRIBED(AutomationDelayer)
};
struct PandrelIgnore : Engine::Component {  // the tool passes its object over
  DESCRIBED(PandrelIgnore)
};

// No object gets a second tag. ArgumentError: there is no object.
struct TaggingToolsRuntime {
  static void AddAutomationTag(Engine::Ref<Engine::SceneObject> object);
  static void AddNamedTargetTag(Engine::Ref<Engine::SceneObject> object, const std::string& targetName = "");
  static bool HasAnyKindOfTag(Engine::Ref<Engine::SceneObject> object);
};

struct GraphicExtensions {  // on, and no group above has faded it away
  static bool IsVisible(const Engine::Ref<Engine::Graphic>& graphic);
  static bool IsVisible(const Engine::Ref<Engine::SceneObject>& object);
};

}  // namespace Kestrix::Pandrel
