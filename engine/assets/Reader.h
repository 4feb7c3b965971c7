#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Store.h"
#include "engine/scene/Scene.h"

namespace Engine {

// Creates objects from authored data: a data asset, a template, or the objects of a scene. Unknown or invalid members
// are logged with their place, and the rest still loads. Throws FormatError if the text isn't valid JSON.
struct AssetReader {
  // Reads data that begins with {"type": "…"} into `made`: an asset or the root of a template. `made` is set before its
  // fields are filled, so assets may refer to each other in circles. Templates inside the data are added to `inner`; if
  // that is null, they stay alive.
  static void Read(std::string_view json, const std::string& path, AssetStore* store, Owned<Object>& made,
                   std::vector<Owned<Object>>* inner = nullptr);
  static bool IsAuthored(std::string_view text);
  static bool IsScene(std::string_view text);
  // Returns the top-level objects with all fields filled; none is active yet.
  static std::vector<Owned<SceneObject>> ReadScene(std::string_view json, const std::string& path, AssetStore* store);
};

}  // namespace Engine
