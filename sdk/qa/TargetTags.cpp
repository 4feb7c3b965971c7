#include "sdk/qa/TargetTags.h"

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/ui/Graphic.h"

namespace Kestrix::Pandrel {

using Engine::Component;
using Engine::Log;
using Engine::Ref;
using Engine::SceneObject;

DESCRIBE(AutomationTag, Component, _automationId, _isCollection);
DESCRIBE(NamedTargetTag, Component, _targetName);
DESCRIBE(CollectionItemIndexTag, Component);
DESCRIBE(AutomationDelayer, Component, _secondsToWaitBeforeInteraction);
DESCRIBE(PandrelIgnore, Component);

void NamedTargetTag::SetTargetName(Ref<SceneObject> object, const std::string& targetName) {
  TaggingToolsRuntime::AddNamedTargetTag(object, targetName);
}

// ---- Lists

int32_t CollectionItemIndexTag::ComputeIndex(Ref<Component> collection) const {
  if (!collection) return -1;
  for (const SceneObject* item = &Owner(); item; item = item->Parent().Get()) {
    if (item->Parent() == Ref<SceneObject>(collection->Owner())) return item->SiblingIndex() + 1;
  }
  return -1;
}

Ref<SceneObject> CollectionTargeting::GetIndexedCollectionItem(const SceneObject& collectionRoot, int32_t targetIndex) {
  const auto items = collectionRoot.FindAllBelow<CollectionItemIndexTag>();
  if (targetIndex < 1 || size_t(targetIndex) > items.size()) return {};
  return items[size_t(targetIndex) - 1]->Owner();
}

// ---- Tags given by code

template <class Tag>
static bool Has(const Ref<SceneObject>& object) {
  if (!object) {
    throw Engine::ArgumentError("Cannot add a " + Engine::TypeName<Tag>() + " to scene objects as it is null");
  }
  return object->Find<Tag>() != nullptr;
}

bool TaggingToolsRuntime::HasAnyKindOfTag(Ref<SceneObject> object) {
  if (Has<AutomationTag>(object)) {
    Log::Warning("The object already has an Automation Tag: " + object->Name);
    return true;
  }
  if (Has<NamedTargetTag>(object)) {
    Log::Warning("The object already has an Named Target Tag: " + object->Name);
    return true;
  }
  return false;
}

void TaggingToolsRuntime::AddAutomationTag(Ref<SceneObject> object) {
  if (HasAnyKindOfTag(object)) return;
  Log::Info("An Automation Tag has been added to object: " + object->Name);
  object->Add<AutomationTag>();
}

void TaggingToolsRuntime::AddNamedTargetTag(Ref<SceneObject> object, const std::string& targetName) {
  if (HasAnyKindOfTag(object)) return;
  auto& tag = object->Add<NamedTargetTag>();
  Log::Info("A Named Target Tag has beed added to object: " + object->Name);
  if (targetName.empty()) Log::Warning("No Target Name set in object: " + object->Name);
  tag.SetTargetName(targetName);
}

// ---- Visibility

static bool IsFaded(const SceneObject& object) {
  return std::ranges::any_of(object.FindAllAbove<Engine::CanvasGroup>(),
                             [](const Engine::CanvasGroup* group) { return group->Alpha <= 0; });
}
bool GraphicExtensions::IsVisible(const Ref<Engine::Graphic>& graphic) {
  return graphic && graphic->IsActiveAndEnabled() && !IsFaded(graphic->Owner());
}
bool GraphicExtensions::IsVisible(const Ref<SceneObject>& object) {
  return object && object->IsActiveInScene() && !IsFaded(*object);
}

}  // namespace Kestrix::Pandrel
