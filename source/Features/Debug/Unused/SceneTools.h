#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"

// Components for test scenes, in which scenes are built and looked at. The game's own scenes don't use them.
namespace Quib {

// ---- Pictures

// The key F9 saves what the screen shows.
class ScreenshotSave : public Engine::Component {
 public:
  void HandleFrame() override;

 private:
  int32_t screenshotCount = 1;
  DESCRIBED(ScreenshotSave)
};
class TakeScreenshot : public Engine::Component {  // enlarged by a factor
 public:
  void HandleFrame() override;

 private:
  int32_t screenshotCount = 1;
  int32_t _screenShotSizeMultiplier = 1;
  DESCRIBED(TakeScreenshot)
};

// Saves a picture of each material, as it looks on an image.
class SaveMaterialPreview : public Engine::Component {
 public:
  void HandleEnable() override { StartRoutine(SaveAll()); }

 private:
  Engine::Routine SaveAll();
  std::vector<Engine::Ref<Engine::Material>> _materialsToSave;
  Engine::Ref<Engine::Image> _targetToChangeMaterial;
  std::string _pathToSavePreviews;  // below the project's folder
  DESCRIBED(SaveMaterialPreview)
};

// ---- Looking for things

class SearchForImagesWithName : public Engine::Component {
 public:
  std::string TargetImage;  // the name of the sprite
  bool DebugNow = false;    // set it to search in the next frame
  std::vector<Engine::Ref<Engine::Image>> ListOfImagesWithTargetName;
  void HandleFrame() override;
  DESCRIBED(SearchForImagesWithName)
};

// Lists meshes by sorting order, name or material, and gives all of them one order.
class MeshRendererSortingLayerHelper : public Engine::Component {
 public:
  void ClearList() { _listedRenderers.clear(); }
  void ListMeshRenderersBySortignLayer();
  void ListTransparentRenderers();
  void ListRenderersByText();
  void ListRenderersByMaterial();
  void UpdateSortingLayerOrders();

 private:
  template <class F>
  void List(F fits);
  int32_t _orderLayer = 0;
  int32_t _compareLayer = 0;  // only meshes of this order or a higher one are listed
  std::string _compareText;
  Engine::Ref<Engine::Material> _compareMaterial;
  std::vector<Engine::Ref<Engine::MeshRenderer>> _listedRenderers;
  DESCRIBED(MeshRendererSortingLayerHelper)
};

// ---- Whole scenes

// Removes everything from the screens but the components that say when they show.
class KillViewModels : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(KillViewModels)
};

// Buttons to the first test scenes.
class MainMenuView : public Engine::Component {
 public:
  static constexpr const char* GACHA_LEVEL_NAME = "gacha";
  static constexpr const char* VADOV_GAMEPLAY_LEVEL_NAME = "";
  static constexpr const char* CITY_BUILDER_LEVEL_NAME = "world_builder";
  static constexpr const char* VADOV_ANIMATION_TEST_LEVEL_NAME = "tibbo_fennet";

  void HandleSceneStart() override { m_loadingLevel = false; }
  void LoadGacha() { LoadLevel(GACHA_LEVEL_NAME); }
  void LoadVadovGameplay() { LoadLevel(VADOV_GAMEPLAY_LEVEL_NAME); }
  void LoadCityBuilder() { LoadLevel(CITY_BUILDER_LEVEL_NAME); }
  void LoadVadovAnimationTest() { LoadLevel(VADOV_ANIMATION_TEST_LEVEL_NAME); }

 private:
  void LoadLevel(const char* scene);
  bool m_loadingLevel = false;
  DESCRIBED(MainMenuView)
};

// ---- Data

// A record with every kind of value, for trying out how data is written and read.
struct SerialInfo {
  struct Bounds {
    Engine::Vector3 Center, Extents;
    RECORD(Bounds)
  };
  SerialInfo();  // random values, except the last two

  Engine::Vector2 vector2;
  Engine::Vector3 vector3;
  Engine::Vector4 vector4;
  Bounds bounds;
  Engine::Color color, color32{0, 0, 0, 0};
  Engine::Rect rect;
  Engine::Vector3 rayOrigin, rayDirection;
  Engine::Quaternion quaternion;
  std::vector<float> listFloat{1, 2, 3, 4, 5, 6};
  std::map<std::string, int32_t> dictStr{{"hello", 1}, {"world", 2}};
  RECORD(SerialInfo)
};

}  // namespace Quib
