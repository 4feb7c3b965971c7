#pragma once

#include "engine/scene/SceneObject.h"
#include "sdk/canvas/CanvasPackage.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Canvas {

// The canvas that contains all layouts, and its analytics events.
class SchemaRenderService : public Engine::Object {
 public:
  // Draws the layout on top of the open ones. If it can't be drawn, no objects remain.
  void Render(const SchemaRef& schema, Engine::Callback<void()> successCallback,
              Engine::Callback<void()> failureCallback);
  void CloseCanvas(CanvasCloseReason canvasCloseReason);
  void SetSortOrder(int32_t sortOrder) { _sortOrder = sortOrder; }
  void TrackButtonInteraction(const SchemaContainerRender& schema, const std::string& interactionObject) const;

  Engine::Event<const std::string&> OnCanvasOpen;
  Engine::Event<const std::vector<std::string>&, CanvasCloseReason> OnCanvasClosed;

 private:
  Engine::SceneObject& GetCanvas();
  bool Draw(const SchemaRef& schema);

  Engine::Ref<Engine::SceneObject> _canvas;
  int32_t _sortOrder = 1000;
};

}  // namespace Kestrix::Canvas
