#include "engine/ui/Layout.h"
#include "sdk/canvas/CanvasNode.h"

namespace Kestrix::Canvas {

// Arranges its children in a row or a column. A list of the wrong length is ignored, and the engine's default is used.
class LayoutNode : public CanvasNode {
 public:
  Engine::SceneObject& Render(Engine::SceneObject& parent, const SchemaRef& schema) const override;
  RECORD(LayoutNode)

 protected:
  virtual bool IsVertical() const = 0;

 private:
  std::vector<bool> child_size{false, true}, child_expand{false, true};  // width, height
  std::vector<int32_t> padding;                                          // left, right, top, bottom
  std::string spacing;
};
DESCRIBE(LayoutNode, CanvasNode, child_size, child_expand, padding, spacing, elements);

class HorizontalLayoutNode : public LayoutNode {
 public:
  RECORD(HorizontalLayoutNode)

 private:
  bool IsVertical() const override { return false; }
};
class VerticalLayoutNode : public LayoutNode {
 public:
  RECORD(VerticalLayoutNode)

 private:
  bool IsVertical() const override { return true; }
};
DESCRIBE(HorizontalLayoutNode, LayoutNode);
DESCRIBE(VerticalLayoutNode, LayoutNode);
static const CanvasNode::Kind<HorizontalLayoutNode> _row("horizontal_layout");
static const CanvasNode::Kind<VerticalLayoutNode> _column("vertical_layout");

Engine::SceneObject& LayoutNode::Render(Engine::SceneObject& parent, const SchemaRef&) const {
  auto& object = Engine::SceneObject::Create(IsVertical() ? "VerticalLayout" : "HorizontalLayout", parent);
  auto& group = object.Add<Engine::LineGroup>();
  group.IsVertical = IsVertical();
  group.Alignment = "MiddleCenter";
  if (padding.size() == 4) group.Padding = {float(padding[0]), float(padding[1]), float(padding[2]), float(padding[3])};
  const auto between = float(NumberAt<int32_t>({spacing}, 0));
  group.Spacing = {between, between};
  if (child_expand.size() == 2) group.ExpandsWidth = child_expand[0], group.ExpandsHeight = child_expand[1];
  if (child_size.size() == 2) group.ControlsWidth = child_size[0], group.ControlsHeight = child_size[1];
  Place(object);
  return object;
}

}  // namespace Kestrix::Canvas
