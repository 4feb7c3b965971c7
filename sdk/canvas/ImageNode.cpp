#include "engine/ui/Graphic.h"
#include "sdk/assets/AssetsPackage.h"
#include "sdk/canvas/CanvasNode.h"

namespace Kestrix::Canvas {

class ImageNode : public CanvasNode {
 public:
  Engine::SceneObject& Render(Engine::SceneObject& parent, const SchemaRef& schema) const override;
  RECORD(ImageNode)

 private:
  std::string image;
  bool aspect = true;
};
DESCRIBE(ImageNode, CanvasNode, image, aspect, elements);
static const CanvasNode::Kind<ImageNode> _image("image");

Engine::SceneObject& ImageNode::Render(Engine::SceneObject& parent, const SchemaRef&) const {
  auto& object = Engine::SceneObject::Create("Image", parent);
  auto& shown = object.Add<Engine::Image>();
  shown.KeepsAspect = aspect;
  shown.Sprite = Assets::AssetsPackage::AssetsApi->GetSprite(image);
  Place(object);
  if (aspect && shown.Sprite) FitAspect(shown.GetRect(), {shown.Sprite->Rect.Width, shown.Sprite->Rect.Height});
  return object;
}

}  // namespace Kestrix::Canvas
