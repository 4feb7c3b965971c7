#pragma once

#include <map>
#include <set>

#include "sdk/canvas/SchemaRenderService.h"
#include "sdk/canvas/SpriteSwapStorage.h"

namespace Kestrix::Canvas {

// Downloads the files of layouts, draws each layout when its own files are loaded, and releases the files when it
// closes.
class SchemaRenderApi : public Engine::Object, public ISchemaRenderApi {
 public:
  SchemaRenderApi() { _canvas.OnCanvasClosed.Add(Engine::Bind<&SchemaRenderApi::FreeResources>(this)); }

  void Render(SchemaRef schema, Engine::Callback<void()> successCallback,
              Engine::Callback<void()> failureCallback) override;
  void CloseCanvas() override { _canvas.CloseCanvas(CanvasCloseReason::FromCode); }
  void PrefetchSchemaResources(SchemaRef schema, Engine::Callback<void()> onSuccess,
                               Engine::Callback<void()> onFailure) override;

  void AddSpriteSwap(const std::string& spriteSwapId, const SpriteSwap& spriteSwap) override {
    _spriteSwaps.AddSpriteSwap(spriteSwapId, spriteSwap);
  }
  void DeleteSpriteSwap(const std::string& spriteSwapId) override { _spriteSwaps.DeleteSpriteSwap(spriteSwapId); }
  void SetDefaultButton(ButtonType buttonType, const std::string& spriteSwapId) override {
    _spriteSwaps.SetDefaultButton(buttonType, spriteSwapId);
  }
  void SetFont(Engine::Ref<Engine::Font> font) override { _fonts.DefaultFont = std::move(font); }
  void SetSpriteAsset(Engine::Ref<Engine::Atlas> spriteAsset) override { _fonts.Sprites = std::move(spriteAsset); }
  void ChangeSortOrder(int32_t sortOrder) override { _canvas.SetSortOrder(sortOrder); }

  Engine::Event<const std::string&>& OnCanvasOpen() override { return _canvas.OnCanvasOpen; }
  Engine::Event<const std::vector<std::string>&, CanvasCloseReason>& OnCanvasClosed() override {
    return _canvas.OnCanvasClosed;
  }

 private:
  struct Fetch {
    std::set<std::string> Missing;  // names of the files still missing
    std::vector<std::pair<Engine::Callback<void()>, Engine::Callback<void()>>> Waiting;  // for success and failure
  };
  using FetchRef = std::shared_ptr<Fetch>;
  void Begin(const SchemaContainerRender& schema, FetchRef fetch);
  void HandleDownloaded(FetchRef fetch, const std::string& key, const std::string& storedName);
  void End(FetchRef fetch, bool isWhole);
  void FreeResources(const std::vector<std::string>& schemaIds, CanvasCloseReason reason);

  SchemaRenderService& _canvas = KestrixServiceFactory::GetService<SchemaRenderService>();
  SpriteSwapStorage& _spriteSwaps = KestrixServiceFactory::GetService<SpriteSwapStorage>();
  FontData& _fonts = KestrixServiceFactory::GetService<FontData>();
  std::map<std::string, FetchRef> _fetches;  // running downloads by the ids of their layouts
  std::vector<SchemaRef> _drawn;             // layouts whose files are loaded
};

}  // namespace Kestrix::Canvas
