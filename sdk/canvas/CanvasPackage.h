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

struct SchemaContainerRender;  // a parsed layout with the files it needs
ENUM(ButtonType, Generic, Close);
ENUM(CanvasCloseReason, GenericButton, CloseButton, BackgroundCloseTap, FromCode);

using SchemaRef = std::shared_ptr<SchemaContainerRender>;

// The pictures of a button's states; all are optional.
struct SpriteSwap {
  Engine::Ref<Engine::Sprite> Pressed, Hover, Disabled, Default;
};

// Parses a layout's JSON. Exactly one of the two callbacks is called, once. Parsed layouts are cached by id, so another
// text with the same id is ignored.
struct ISchemaParserApi {
  virtual ~ISchemaParserApi() = default;
  virtual void ParseSchema(const std::string& id, const std::string& schema, Engine::Callback<void(SchemaRef)> callback,
                           Engine::Callback<void()> failureCallback) = 0;
};

struct ISchemaRenderApi {
  virtual ~ISchemaRenderApi() = default;
  // Draws the layout when its files are loaded. Exactly one of the two callbacks is called, once.
  virtual void Render(SchemaRef schema, Engine::Callback<void()> successCallback,
                      Engine::Callback<void()> failureCallback) = 0;
  virtual void CloseCanvas() = 0;  // all layouts
  virtual void PrefetchSchemaResources(SchemaRef schema, Engine::Callback<void()> onSuccess = {},
                                       Engine::Callback<void()> onFailure = {}) = 0;

  // The appearance of buttons and texts without settings of their own.
  virtual void AddSpriteSwap(const std::string& spriteSwapId, const SpriteSwap& spriteSwap) = 0;  // keeps the first one
  virtual void DeleteSpriteSwap(const std::string& spriteSwapId) = 0;
  virtual void SetDefaultButton(ButtonType buttonType, const std::string& spriteSwapId) = 0;
  virtual void SetFont(Engine::Ref<Engine::Font> font) = 0;
  virtual void SetSpriteAsset(Engine::Ref<Engine::Atlas> spriteAsset) = 0;  // the pictures inside texts
  virtual void ChangeSortOrder(int32_t sortOrder) = 0;                      // applies to the next canvas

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
