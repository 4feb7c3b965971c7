#include "engine/ui/Controls.h"
#include "sdk/canvas/CanvasNode.h"
#include "sdk/canvas/SchemaRenderService.h"
#include "sdk/canvas/SpriteSwapStorage.h"
#include "sdk/core/CorePackage.h"

namespace Kestrix::Canvas {

// Closes the canvas and opens its link.
class ButtonNode : public CanvasNode {
 public:
  Engine::SceneObject& Render(Engine::SceneObject& parent, const SchemaRef& schema) const override;
  RECORD(ButtonNode)

 private:
  ButtonType Type() const { return Engine::EnumValue<ButtonType>(button_type, true).value_or(ButtonType::Generic); }
  void Dress(Engine::Image& image, Engine::Button& button) const;

  std::vector<std::string> size;
  std::string action, button_type, button_id;
  SpriteSwapModel sprite_swap;
};
DESCRIBE(ButtonNode, CanvasNode, size, action, button_type, button_id, sprite_swap, elements);
static const CanvasNode::Kind<ButtonNode> _button("button");

static void Press(const SchemaContainerRender& schema, ButtonType type, const std::string& id,
                  const std::string& action) {
  const bool isClose = type == ButtonType::Close;
  auto& canvas = KestrixServiceFactory::GetService<SchemaRenderService>();
  canvas.CloseCanvas(isClose ? CanvasCloseReason::CloseButton : CanvasCloseReason::GenericButton);
  canvas.TrackButtonInteraction(schema, schema.Id + (isClose ? "-CloseButton-" : "-GenericButton-") + id);
  if (!action.empty()) CorePackage::DeepLinkBroadcaster->NotifyDeeplink(action);
}

Engine::SceneObject& ButtonNode::Render(Engine::SceneObject& parent, const SchemaRef& schema) const {
  auto& object = Engine::SceneObject::Create("Button", parent);
  auto& image = object.Add<Engine::Image>();
  auto& button = object.Add<Engine::Button>();
  button.Clicked.Add([schema, type = Type(), id = button_id, link = action] { Press(*schema, type, id, link); });
  Dress(image, button);
  Place(object, SizeIn(size));
  return object;
}

void ButtonNode::Dress(Engine::Image& image, Engine::Button& button) const {
  if (Type() == ButtonType::Close) {
    image.KeepsAspect = true;
  } else {
    image.Kind = "Sliced";
  }
  const SpriteSwap swap = KestrixServiceFactory::GetService<SpriteSwapStorage>().GetSpriteSwap(sprite_swap, Type());
  for (const auto& [state, sprite] : {std::pair("Highlighted", swap.Hover), std::pair("Pressed", swap.Pressed),
                                      std::pair("Disabled", swap.Disabled)}) {
    if (sprite) button.Sprites[state] = sprite;
  }
  if (!swap.Default) return;
  image.Sprite = swap.Default;
  button.Target = image;
}

}  // namespace Kestrix::Canvas
