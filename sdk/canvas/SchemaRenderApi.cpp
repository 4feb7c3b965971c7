#include "sdk/canvas/SchemaRenderApi.h"

#include "engine/core/Error.h"
#include "sdk/assets/AssetsPackage.h"
#include "sdk/canvas/CanvasNode.h"

namespace Kestrix::Canvas {

using Assets::AssetsPackage;

// ---- Files

void SchemaRenderApi::PrefetchSchemaResources(SchemaRef schema, Engine::Callback<void()> onSuccess,
                                              Engine::Callback<void()> onFailure) {
  if (!schema) return onFailure();
  FetchRef& fetch = _fetches[schema->Id];
  const bool isRunning = fetch != nullptr;
  if (!isRunning) fetch = std::make_shared<Fetch>();
  fetch->Waiting.emplace_back(std::move(onSuccess), std::move(onFailure));
  if (!isRunning) Begin(*schema, fetch);
}

void SchemaRenderApi::Begin(const SchemaContainerRender& schema, FetchRef fetch) {
  auto& assets = *AssetsPackage::AssetsApi;
  try {
    for (const auto& [key, uri] : schema.Resources) {
      if (assets.ExistsAsset(key) || !fetch->Missing.insert(key).second) continue;
      assets.DownloadAsset(uri, Engine::Bind(this, [=, this, key = key](const std::string& name) {
                             HandleDownloaded(fetch, key, name);
                           }));
    }
  } catch (const Engine::Error&) { return End(fetch, false); }  // invalid file name or address
  if (fetch->Missing.empty()) End(fetch, true);
}

void SchemaRenderApi::HandleDownloaded(FetchRef fetch, const std::string& key, const std::string& storedName) {
  if (storedName != key) return End(fetch, false);
  fetch->Missing.erase(key);
  if (fetch->Missing.empty()) End(fetch, true);
}

void SchemaRenderApi::End(FetchRef fetch, bool isWhole) {
  std::erase_if(_fetches, [&](const auto& entry) { return entry.second == fetch; });
  for (const auto& [onSuccess, onFailure] : std::exchange(fetch->Waiting, {})) (isWhole ? onSuccess : onFailure)();
}

// ---- Drawing

// Returns false if a picture is damaged. It is deleted, so that it is downloaded again the next time.
static bool LoadPictures(const SchemaContainerRender& schema) {
  auto& assets = *AssetsPackage::AssetsApi;
  for (const auto& resource : schema.Resources) {
    const std::string& key = resource.resource_key;
    const bool isPicture = key.ends_with(".png") || key.ends_with(".jpg") || key.ends_with(".jpeg");
    try {
      if (!isPicture || assets.GetSprite(key)) continue;
      assets.DeleteAsset(key);
    } catch (const Engine::FileError&) {}  // the file can't be deleted
    return false;
  }
  return true;
}

void SchemaRenderApi::Render(SchemaRef schema, Engine::Callback<void()> successCallback,
                             Engine::Callback<void()> failureCallback) {
  auto draw = [=, this] {
    _drawn.push_back(schema);
    if (!LoadPictures(*schema)) return failureCallback();
    _canvas.Render(schema, successCallback, failureCallback);
  };
  PrefetchSchemaResources(schema, Engine::Bind(this, draw), failureCallback);
}

void SchemaRenderApi::FreeResources(const std::vector<std::string>&, CanvasCloseReason) {
  auto& assets = *AssetsPackage::AssetsApi;
  for (const SchemaRef& schema : std::exchange(_drawn, {})) {
    for (const auto& resource : schema->Resources) {
      const std::string& key = resource.resource_key;
      if (key.find(".ttf") != std::string::npos) {
        assets.FreeFont(key);
      } else if (!_spriteSwaps.IsResourceInSpriteSwapStorage(key)) {
        assets.FreeSprite(key);
      }
    }
  }
}

}  // namespace Kestrix::Canvas
