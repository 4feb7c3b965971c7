#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Engine {
struct Atlas;
struct Font;
struct Sprite;
}  // namespace Engine

namespace Kestrix::Canvas {

struct SchemaContainerRender;  // a layout that has been read, with the files it needs
ENUM(ButtonType, Generic, Close);
ENUM(CanvasCloseReason, GenericButton, CloseButton, BackgroundCloseTap, FromCode);

using SchemaRef = std::shared_ptr<SchemaContainerRender>;

// How a button looks in its states; each may be missing.
struct SpriteSwap {
  Engine::Ref<Engine::Sprite> Pressed, Hover, Disabled, Default;
};

// Turns a layout's JSON into what can be drawn. One of the two callbacks comes, once. A layout that has been read is
// known by its id from then on: another text under the same id is not read.
struct ISchemaParserApi {
  virtual ~ISchemaParserApi() = default;
  virtual void ParseSchema(const std::string& id, const std::string& schema, Engine::Callback<void(SchemaRef)> callback,
                           Engine::Callback<void()> failureCallback) = 0;
};

struct ISchemaRenderApi {
  virtual ~ISchemaRenderApi() = default;
  // Once its files are there. One of the two callbacks comes, once.
  virtual void Render(SchemaRef schema, Engine::Callback<void()> successCallback,
                      Engine::Callback<void()> failureCallback) = 0;
  virtual void CloseCanvas() = 0;  // all layouts
  virtual void PrefetchSchemaResources(SchemaRef schema, Engine::Callback<void()> onSuccess = {},
                                       Engine::Callback<void()> onFailure = {}) = 0;

  // How buttons and texts look that name nothing else.
  virtual void AddSpriteSwap(const std::string& spriteSwapId, const SpriteSwap& spriteSwap) = 0;  // the first one stays
  virtual void DeleteSpriteSwap(const std::string& spriteSwapId) = 0;
  virtual void SetDefaultButton(ButtonType buttonType, const std::string& spriteSwapId) = 0;
  virtual void SetFont(Engine::Ref<Engine::Font> font) = 0;
  virtual void SetSpriteAsset(Engine::Ref<Engine::Atlas> spriteAsset) = 0;  // the pictures inside texts
  virtual void ChangeSortOrder(int32_t sortOrder) = 0;                      // of the next canvas

  virtual Engine::Event<const std::string& /*schemaId*/>& OnCanvasOpen() = 0;
  virtual Engine::Event<const std::vector<std::string>& /*schemaIds*/, CanvasCloseReason>& OnCanvasClosed() = 0;
};

struct CanvasPackage {
  // None until the package has started.
  static inline Engine::Ref<ISchemaParserApi> SchemaParserApi;
  static inline Engine::Ref<ISchemaRenderApi> SchemaRenderApi;
  static void Init();
};

}  // namespace Kestrix::Canvas
