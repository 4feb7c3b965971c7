#include "source/Features/BattleView/Stage/QuibSceneView.h"

#include <ranges>

#include "source/Features/BattleView/Director/VadovViewExceptions.h"
#include "source/Features/BattleView/Effects/CharacterComponent.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"

namespace Quib {

using SceneObjects = QuibSceneView::SceneObjects;

static void AddOnce(SceneObjects& objects, ISceneObject& added) {
  if (std::ranges::find(objects, Engine::Ref(added)) == objects.end()) objects.emplace_back(added);
}

// ---- Finding objects

std::string QuibSceneView::GetOverriddenId(const std::string& identifier) const {
  const auto found = _idOverrides.find(identifier);
  return found == _idOverrides.end() ? identifier : found->second;
}

void QuibSceneView::OverrideSceneObjectId(const std::string& oldIdentifier, const std::string& newIdentifier) {
  if (oldIdentifier.empty() || newIdentifier.empty()) {
    throw VadovViewException("[QuibSceneView::OverrideSceneObject] Null identifier provided.");
  }
  _idOverrides[oldIdentifier] = newIdentifier;
}

// Returns the fighter who came to the helper last, or null if no fighter follows it.
static Engine::Ref<ISceneObject> FighterOn(const HelperComponent& helper) {
  for (const auto& follower : helper.Followers() | std::views::reverse) {
    if (follower && follower->Owner().Find<CharacterComponent>()) return follower->SceneObject();
  }
  return {};
}

SceneObjects QuibSceneView::GetSceneObjects(const std::string& identifier, bool excludeHelpers) const {
  const std::string id = GetOverriddenId(identifier);
  const auto& named = _sceneObjects.contains(id) ? _sceneObjects : _subHelpers;
  const auto found = named.find(id);
  if (found == named.end()) return {};
  SceneObjects objects;
  for (const auto& object : found->second) {
    if (!object) continue;
    const auto helper = excludeHelpers ? object->GetSceneComponentOfType<HelperComponent>() : nullptr;
    const auto fighter = helper ? FighterOn(*helper) : nullptr;
    objects.push_back(fighter ? fighter : object);
  }
  return objects;
}

SceneObjects QuibSceneView::GetSceneObjects(const std::vector<std::string>& identifiers, bool excludeHelpers) const {
  SceneObjects all;
  for (const std::string& identifier : identifiers)
    std::ranges::copy(GetSceneObjects(identifier, excludeHelpers), std::back_inserter(all));
  return all;
}

Engine::Ref<ISceneObject> QuibSceneView::GetSceneObject(const std::string& identifier, bool excludeHelpers) const {
  const SceneObjects objects = GetSceneObjects(identifier, excludeHelpers);
  return objects.empty() ? nullptr : objects.front();
}

SceneObjects QuibSceneView::GetAllSceneObjects() const {
  SceneObjects all;
  for (const auto& [identifier, objects] : _sceneObjects) std::ranges::copy(objects, std::back_inserter(all));
  return all;
}

std::vector<Engine::Ref<HelperComponent>> QuibSceneView::GetHelpers(const std::string& identifier) const {
  std::vector<Engine::Ref<HelperComponent>> helpers;
  for (const auto& object : GetSceneObjects(identifier, /*excludeHelpers=*/false)) {
    if (const auto helper = object->GetSceneComponentOfType<HelperComponent>()) helpers.push_back(helper);
  }
  return helpers;
}
Engine::Ref<HelperComponent> QuibSceneView::GetHelper(EHelper type) const {
  const auto helpers = GetHelpers(Engine::EnumName(type));
  return helpers.empty() ? nullptr : helpers.front();
}

// ---- Adding and removing

void QuibSceneView::AddSceneObject(const std::string& identifier, ISceneObject& sceneObject,
                                   bool forceChangeIdentifier) {
  const std::string id = GetOverriddenId(identifier);
  if (sceneObject.Identifier().empty() || forceChangeIdentifier) sceneObject.SetIdentifier(id);
  AddOnce(_sceneObjects[id], sceneObject);
}

void QuibSceneView::ReplaceSceneObject(const std::string& identifier, ISceneObject& sceneObject) {
  _sceneObjects[GetOverriddenId(identifier)].clear();
  AddSceneObject(identifier, sceneObject);
}

void QuibSceneView::RemoveSceneObject(const std::string& identifier) {
  _sceneObjects.erase(GetOverriddenId(identifier));
}

void QuibSceneView::AddSubHelpers(const ISceneObject& sceneObject, const std::string& prefix) {
  const auto container = sceneObject.GetSceneComponentOfType<SubHelperContainerComponent>();
  if (!container) throw VadovViewException("[QuibSceneView] SceneObject does not contains subhelper component");
  for (const auto& [name, helper] : container->SubHelpers()) {
    if (helper) AddOnce(_subHelpers[prefix + name], helper->SceneObject());
  }
}

void QuibSceneView::ClearSubHelpers() { _subHelpers.clear(); }

// ---- Places for defenders. One of them is always on the stage, the others wait under a separate name

static constexpr std::pair<EHelper, EHelper> _defenderHelpers[] = {
    {EHelper::DefenderSetup, EHelper::Defender},
    {EHelper::DefenderFrontSetup, EHelper::DefenderFront},
    {EHelper::DefenderBackSetup, EHelper::DefenderBack},
    {EHelper::DefRefSetup, EHelper::DefRef},
    {EHelper::DefRef2Setup, EHelper::DefRef2}};

void QuibSceneView::MoveDefenderHelpers(bool isOntoTheStage) {
  for (const auto& [waiting, onStage] : _defenderHelpers) {
    const EHelper from = isOntoTheStage ? waiting : onStage, to = isOntoTheStage ? onStage : waiting;
    const auto source = _sceneObjects.find(Engine::EnumName(from)), target = _sceneObjects.find(Engine::EnumName(to));
    if (source == _sceneObjects.end() || target == _sceneObjects.end()) continue;
    if (source->second.empty() || target->second.empty()) continue;
    const auto moved = source->second.back();
    source->second.pop_back();
    target->second.push_back(moved);
    if (const auto helper = moved ? moved->GetSceneComponentOfType<HelperComponent>() : nullptr) helper->SetType(to);
  }
}

void QuibSceneView::SetDefenderHelperCount(int32_t count) {
  if (count > 4) return;
  for (int32_t i = 1; i < count; ++i) MoveDefenderHelpers(/*isOntoTheStage=*/true);
}

void QuibSceneView::ResetDefenderHelpers() {
  const auto places = _sceneObjects.find(Engine::EnumName(EHelper::Defender));
  const size_t count = places == _sceneObjects.end() ? 0 : places->second.size();
  for (size_t i = 1; i < count; ++i) MoveDefenderHelpers(/*isOntoTheStage=*/false);
}

}  // namespace Quib
