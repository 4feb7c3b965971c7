#include "source/Features/BattleView/Stage/QuibSceneView.h"

#include "engine/core/Error.h"

namespace Quib {

Engine::Ref<ISceneObject> QuibSceneView::GetSceneObject(const std::string&, bool) const {
  Engine::NotBuilt("QuibSceneView::GetSceneObject");
}
QuibSceneView::SceneObjects QuibSceneView::GetSceneObjects(const std::string&, bool) const {
  Engine::NotBuilt("QuibSceneView::GetSceneObjects");
}
QuibSceneView::SceneObjects QuibSceneView::GetSceneObjects(const std::vector<std::string>&, bool) const {
  Engine::NotBuilt("QuibSceneView::GetSceneObjects");
}
QuibSceneView::SceneObjects QuibSceneView::GetAllSceneObjects() const {
  Engine::NotBuilt("QuibSceneView::GetAllSceneObjects");
}
void QuibSceneView::AddSceneObject(const std::string&, ISceneObject&, bool) {
  Engine::NotBuilt("QuibSceneView::AddSceneObject");
}
void QuibSceneView::ReplaceSceneObject(const std::string&, ISceneObject&) {
  Engine::NotBuilt("QuibSceneView::ReplaceSceneObject");
}
void QuibSceneView::RemoveSceneObject(const std::string&) { Engine::NotBuilt("QuibSceneView::RemoveSceneObject"); }
void QuibSceneView::OverrideSceneObjectId(const std::string&, const std::string&) {
  Engine::NotBuilt("QuibSceneView::OverrideSceneObjectId");
}
std::string QuibSceneView::GetOverriddenId(const std::string&) const {
  Engine::NotBuilt("QuibSceneView::GetOverriddenId");
}
void QuibSceneView::AddSubHelpers(const ISceneObject&, const std::string&) {
  Engine::NotBuilt("QuibSceneView::AddSubHelpers");
}
void QuibSceneView::ClearSubHelpers() { Engine::NotBuilt("QuibSceneView::ClearSubHelpers"); }
void QuibSceneView::SetDefenderHelperCount(int32_t) { Engine::NotBuilt("QuibSceneView::SetDefenderHelperCount"); }
void QuibSceneView::ResetDefenderHelpers() { Engine::NotBuilt("QuibSceneView::ResetDefenderHelpers"); }

}  // namespace Quib
