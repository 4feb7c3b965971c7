#include "source/Features/Debug/Unused/SceneTools.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/Scenes.h"
#include "engine/core/Random.h"
#include "engine/device/Bridge.h"
#include "engine/files/Files.h"
#include "engine/ui/Pointer.h"
#include "framework/UI/UIConfiguration.h"
#include "framework/UI/Unused/EmptyView.h"
#include "framework/UI/ViewConfiguration.h"
#include "source/Common/ViewModels/QuibView.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

DESCRIBE(ScreenshotSave, Engine::Component, screenshotCount);
DESCRIBE(TakeScreenshot, Engine::Component, screenshotCount, _screenShotSizeMultiplier);
DESCRIBE(SaveMaterialPreview, Engine::Component, _materialsToSave, _targetToChangeMaterial, _pathToSavePreviews);
DESCRIBE(SearchForImagesWithName, Engine::Component, TargetImage, DebugNow);
DESCRIBE(MeshRendererSortingLayerHelper, Engine::Component, _orderLayer, _compareLayer, _compareText, _compareMaterial,
         ClearList, ListMeshRenderersBySortignLayer, ListTransparentRenderers, ListRenderersByText,
         ListRenderersByMaterial, UpdateSortingLayerOrders);
DESCRIBE(KillViewModels, Engine::Component);
DESCRIBE(MainMenuView, Engine::Component, LoadGacha, LoadVadovGameplay, LoadCityBuilder, LoadVadovAnimationTest);
DESCRIBE(SerialInfo::Bounds, void, Center, Extents);
DESCRIBE(SerialInfo, void, vector2, vector3, vector4, bounds, color, color32, rect, rayOrigin, rayDirection, quaternion,
         listFloat, dictStr);

// ---- Pictures

static std::string Screenshot(int32_t number) { return "screenshot" + std::to_string(number) + ".png"; }

void ScreenshotSave::HandleFrame() {
  if (!Engine::Input::KeyWentDown("f9")) return;
  if (Engine::Files::Exists(Screenshot(screenshotCount))) ++screenshotCount;
  Engine::Bridge::Call("Screen.Save", {Screenshot(screenshotCount)});
}

void TakeScreenshot::HandleFrame() {
  if (!Engine::Input::KeyWentDown("f9")) return;
  do { ++screenshotCount; } while (Engine::Files::Exists(Screenshot(screenshotCount)));
  Engine::Bridge::Call("Screen.Save", {Screenshot(screenshotCount), _screenShotSizeMultiplier});
}

Engine::Routine SaveMaterialPreview::SaveAll() {
  for (const auto& material : _materialsToSave) {
    if (!material || !_targetToChangeMaterial) continue;
    _targetToChangeMaterial->Material = material;
    co_await Engine::EndOfFrame();
    Engine::Bridge::Call("Screen.Save", {_pathToSavePreviews + material->Name + ".png"});
  }
}

// ---- Looking for things

void SearchForImagesWithName::HandleFrame() {
  if (!std::exchange(DebugNow, false)) return;
  ListOfImagesWithTargetName.clear();
  for (Engine::Image* image : Engine::Scenes::FindAll<Engine::Image>(true)) {
    if (image->Sprite && image->Sprite->Name == TargetImage) ListOfImagesWithTargetName.emplace_back(image);
  }
}

template <class F>
void MeshRendererSortingLayerHelper::List(F fits) {
  ClearList();
  for (Engine::MeshRenderer* renderer : Engine::Scenes::FindAll<Engine::MeshRenderer>()) {
    if (renderer->SortingOrder >= _compareLayer && fits(*renderer)) _listedRenderers.emplace_back(renderer);
  }
}

void MeshRendererSortingLayerHelper::ListMeshRenderersBySortignLayer() {
  List([](const auto&) { return true; });
}
void MeshRendererSortingLayerHelper::ListTransparentRenderers() {
  List([](const auto& renderer) { return renderer.Owner().Name.find("transp") != std::string::npos; });
}
void MeshRendererSortingLayerHelper::ListRenderersByText() {
  List([this](const auto& renderer) { return renderer.Owner().Name.find(_compareText) != std::string::npos; });
}
void MeshRendererSortingLayerHelper::ListRenderersByMaterial() {
  List([this](const auto& renderer) {
    const auto& materials = renderer.SharedMaterials;
    return _compareMaterial && !materials.empty() && materials[0] && materials[0]->Name == _compareMaterial->Name;
  });
}

void MeshRendererSortingLayerHelper::UpdateSortingLayerOrders() {
  for (const auto& renderer : _listedRenderers) {
    if (renderer) renderer->SortingOrder = _orderLayer;
  }
}

// ---- Whole scenes

static bool LogsWhenShown(const Engine::Component& component) {
  return dynamic_cast<const Morvent::ViewConfiguration*>(&component) || dynamic_cast<const QuibView*>(&component) ||
         dynamic_cast<const Morvent::UIConfiguration*>(&component) ||
         dynamic_cast<const Morvent::EmptyView*>(&component);
}

// The engine's components stay, since nothing would be drawn without them.
static void Strip(Engine::SceneObject& object) {
  if (object.Find<ViewModel>()) {
    for (Engine::Component* component : object.Components()) {
      const bool isOfEngine = component->GetType().FullName().starts_with("Engine::");
      if (!isOfEngine && !LogsWhenShown(*component)) Engine::DestroyNow(*component);
    }
  }
  for (Engine::SceneObject* child : object.Children()) Strip(*child);
}

void KillViewModels::HandleSceneStart() {
  for (Engine::Scene* scene : Engine::Scenes::All()) {
    for (Engine::SceneObject* root : scene->Roots()) Strip(*root);
  }
}

void MainMenuView::LoadLevel(const char* scene) {
  if (!std::exchange(m_loadingLevel, true)) Engine::Scenes::Load(scene);
}

// ---- Data

static float Unit() { return Engine::Random::Range(0.0f, 1.0f); }
static Engine::Vector3 AnyDirection() {
  const Engine::Vector3 way{Unit() * 2 - 1, Unit() * 2 - 1, Unit() * 2 - 1};
  return way.Normalized();
}

SerialInfo::SerialInfo() {
  const Engine::Vector3 flat = AnyDirection(), far = AnyDirection();
  vector2 = {flat.X, flat.Y};
  vector3 = AnyDirection();
  vector4 = {far.X, far.Y, far.Z, 0};
  bounds = {AnyDirection(), AnyDirection() * 0.5f};
  color = {Unit(), Unit(), Unit(), 1};
  rect = {Unit(), Unit(), Unit(), Unit()};
  rayOrigin = AnyDirection();
  rayDirection = AnyDirection();
  quaternion = {Unit(), Unit(), Unit(), Unit()};
}

}  // namespace Quib
