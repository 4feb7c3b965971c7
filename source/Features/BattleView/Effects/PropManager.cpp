#include "source/Features/BattleView/Effects/PropManager.h"

#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Effects/PropSceneObject.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/Stage/QuibSceneView.h"

namespace Quib {

bool PropManager::IsProp(const std::string& propId) const { return _props.contains(propId); }

void PropManager::AddPropTemplate(const std::string& propId, const Engine::Ref<Engine::SceneObject>& propTemplate) {
  if (!propTemplate) return;
  const auto [added, isNew] = _props.try_emplace(propId, Prop{propTemplate});
  // Created now, so that the first skill doesn't stutter.
  if (isNew) added->second.Idle.emplace_back(Make(propId, added->second));
}

// ---- Adding and removing

void PropManager::RequestProps(const std::string& propId, int32_t amount) {
  const auto found = _props.find(propId);
  if (found == _props.end()) return Engine::Log::Error("The battle continues without the prop '" + propId + "'.");
  found->second.IsRequested = true;
  int32_t missing = amount;
  for (const auto& object : _view.Objects->GetSceneObjects(propId, /*excludeHelpers=*/true)) {
    if (object.As<PropSceneObject>()) --missing;
  }
  for (; missing > 0; --missing) _view.Objects->AddSceneObject(propId, Take(propId, found->second));
}

void PropManager::ResetProps() {
  for (auto& [propId, prop] : _props) {
    if (!std::exchange(prop.IsRequested, false)) continue;
    for (const auto& object : _view.Objects->GetSceneObjects(propId, /*excludeHelpers=*/true)) {
      const auto used = object.As<PropSceneObject>();
      if (!used) continue;
      used->Recycle();
      prop.Idle.push_back(used);
    }
    _view.Objects->RemoveSceneObject(propId);
  }
}

PropSceneObject& PropManager::Take(const std::string& propId, Prop& prop) const {
  if (prop.Idle.empty()) return Make(propId, prop);
  PropSceneObject& taken = *prop.Idle.back();
  prop.Idle.pop_back();
  return taken;
}

PropSceneObject& PropManager::Make(const std::string& propId, const Prop& prop) const {
  auto& object = Engine::Copy(prop.Template, _view.Root->DefaultParentTransform());
  // Otherwise parts of the prop would be separate objects of the stage.
  for (BaseSceneObject* plain : object.FindAllBelow<BaseSceneObject>()) {
    if (typeid(*plain) == typeid(BaseSceneObject)) Engine::DestroyNow(*plain);
  }
  auto& made = object.Require<PropSceneObject>();
  made.SetIdentifier(propId);
  auto& follower = object.Require<FollowerComponent>();
  follower.FollowParentLayer = false;
  follower.SetDefaultHelper(_view.Objects->GetHelper(EHelper::Hidden));
  follower.ResetToDefault();
  for (Engine::Camera* camera : object.FindAllBelow<Engine::Camera>(/*inactiveToo=*/true))
    camera->ClearMode = "Nothing";
  made.Recycle();
  return made;
}

}  // namespace Quib
