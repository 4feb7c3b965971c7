#include "engine/ui/Controls.h"
#include "sdk/canvas/CanvasNode.h"
#include "sdk/canvas/SchemaRenderService.h"

namespace Kestrix::Canvas {

// Fills the screen behind all other elements. A tap on it may close the canvas.
class BackgroundNode : public CanvasNode {
 public:
  bool UseSafeArea() const override { return false; }
  Engine::SceneObject& Render(Engine::SceneObject& parent, const SchemaRef& schema) const override;
  RECORD(BackgroundNode)

 private:
  std::string color;
  bool close_on_tap = false;
};
DESCRIBE(BackgroundNode, CanvasNode, color, close_on_tap);
static const CanvasNode::Kind<BackgroundNode> _background("background");

Engine::SceneObject& BackgroundNode::Render(Engine::SceneObject& parent, const SchemaRef& schema) const {
  auto& object = Engine::SceneObject::Create("Background", parent);
  auto& image = object.Add<Engine::Image>();
  image.Color = Engine::ParseColor(color).value_or(image.Color);
  if (close_on_tap) {
    object.Add<Engine::Button>().Clicked.Add([schema] {
      auto& canvas = KestrixServiceFactory::GetService<SchemaRenderService>();
      canvas.CloseCanvas(CanvasCloseReason::BackgroundCloseTap);
      canvas.TrackButtonInteraction(*schema, schema->Id + "-Background");
    });
  }
  object.SetSiblingIndex(0);
  Place(object);
  return object;
}

}  // namespace Kestrix::Canvas
