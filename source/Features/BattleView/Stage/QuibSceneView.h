#pragma once

#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/OrderedNameMap.h"
#include "source/Features/BattleView/Stage/ISceneObject.h"

namespace Quib {

class HelperComponent;
enum class EHelper : int32_t;

// The objects on the stage, by name; letter case doesn't matter. A name may stand for several objects, or for another
// name. With `excludeHelpers` a helper is replaced by the fighter who follows it, if there is one.
class QuibSceneView : public StagePart {
 public:
  using SceneObjects = std::vector<Engine::Ref<ISceneObject>>;

  using StagePart::StagePart;

  // Returns the first object with that name.
  Engine::Ref<ISceneObject> GetSceneObject(const std::string& identifier, bool excludeHelpers) const;
  SceneObjects GetSceneObjects(const std::string& identifier, bool excludeHelpers) const;
  SceneObjects GetSceneObjects(const std::vector<std::string>& identifiers, bool excludeHelpers) const;
  SceneObjects GetAllSceneObjects() const;
  std::vector<Engine::Ref<HelperComponent>> GetHelpers(const std::string& identifier) const;  // the places of that name
  Engine::Ref<HelperComponent> GetHelper(EHelper type) const;                                 // the first
  template <class T>
  std::vector<Engine::Ref<T>> GetSceneComponentsOfType() const {
    std::vector<Engine::Ref<T>> found;
    for (const auto& sceneObject : GetAllSceneObjects()) {
      if (!sceneObject) continue;
      if (auto component = sceneObject->GetSceneComponentOfType<T>()) found.push_back(component);
    }
    return found;
  }

  void AddSceneObject(const std::string& identifier, ISceneObject& sceneObject, bool forceChangeIdentifier = false);
  void ReplaceSceneObject(const std::string& identifier, ISceneObject& sceneObject);
  void RemoveSceneObject(const std::string& identifier);
  void OverrideSceneObjectId(const std::string& oldIdentifier, const std::string& newIdentifier);
  std::string GetOverriddenId(const std::string& identifier) const;

  void AddSubHelpers(const ISceneObject& sceneObject, const std::string& prefix);  // the places on a fighter's body
  void ClearSubHelpers();
  void SetDefenderHelperCount(int32_t count);  // moves places onto the stage, one for each defender of a skill
  void ResetDefenderHelpers();

 private:
  void MoveDefenderHelpers(bool isOntoTheStage);

  OrderedNameMap<std::string> _idOverrides;
  OrderedNameMap<SceneObjects> _sceneObjects;  // in the order in which they were added
  OrderedNameMap<SceneObjects> _subHelpers;    // by prefix and name; used only for names that no object has
};

}  // namespace Quib
