#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Quib {

struct AtlasBundle {
  std::string Atlas, BundlePath;
  RECORD(AtlasBundle)
};

// Fetches atlases out of the content's bundles when a picture of one is first needed. One is enough for the game.
class AtlasBundleLoader : public Engine::Component {
 public:
  std::vector<AtlasBundle> AtlasBundleMap;

  static bool Initialized() { return bool(_loader); }
  static void Reset();
  std::optional<std::string> GetBundlePathForAtlas(std::string_view atlas) const;
  void HandleCreation() override;

 private:
  void HandleRequest(const std::string& atlas, Engine::Callback<void(Engine::Ref<Engine::Atlas>)> found);

  static inline Engine::Ref<Engine::SceneObject> _loader;
  DESCRIBED(AtlasBundleLoader)
};

}  // namespace Quib
