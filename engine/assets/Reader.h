#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Store.h"
#include "engine/scene/Scene.h"

namespace Engine {

// Turns authored data into objects: a data asset, a template, the objects of a scene. What is wrong in a file gives one
// log line with file and place, and the rest loads.
struct AssetReader {
  // Data that begins with {"type": "…"}: the asset or the root of the template. It stands in `made` before its fields
  // are filled, so that assets may refer to each other in circles; null when the text can't be read at all. The
  // templates that stand inside go to `inner`; null: they live on.
  static void Read(std::string_view json, const std::string& path, AssetStore* store, Owned<Object>& made,
                   std::vector<Owned<Object>>* inner = nullptr);
  static bool IsAuthored(std::string_view text);
  static bool IsScene(std::string_view text);
  // The top-level objects, with all fields filled and nothing alive yet.
  static std::vector<Owned<SceneObject>> ReadScene(std::string_view json, const std::string& path, AssetStore* store);
};

}  // namespace Engine
