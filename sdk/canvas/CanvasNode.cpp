#include "sdk/canvas/CanvasNode.h"

#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "engine/device/Device.h"
#include "engine/ui/Layout.h"

namespace Kestrix::Canvas {

DESCRIBE(CanvasNode, void, transform);
DESCRIBE(CanvasNode::Element, void, type, content);
DESCRIBE(CanvasNode::RectTransform, void, anchors, pivot);

// ---- Parsing

void ReadFields(const Engine::Type& type, void* record, const Engine::Any& json) {
  const auto* members = json.As<Engine::ValueMap>();
  if (!members) return;
  for (const auto& [name, value] : *members) {
    const Engine::Field* field = type.FindField(name);
    if (!field || value.IsNone()) continue;
    try {
      field->Set(record, value);
    } catch (const Engine::Error&) {}  // the field keeps its default
  }
}

static std::map<std::string, CanvasNode::Reader>& Kinds() {
  static std::map<std::string, CanvasNode::Reader> kinds;
  return kinds;
}
void CanvasNode::Add(const char* name, Reader reader) { Kinds()[name] = reader; }

std::shared_ptr<CanvasNode> CanvasNode::Read(const Element& element, int32_t depth) {
  // Deeper than any real layout; limits the recursion when layouts are parsed and drawn.
  constexpr int32_t deepest = 50;
  auto kind = Kinds().find(element.type);
  if (kind == Kinds().end() || element.content.empty() || depth > deepest) return {};
  const Engine::Any content = Engine::Json::Parse(element.content);
  if (content.IsNone()) return {};
  if (!content.Is<Engine::ValueMap>()) throw Engine::FormatError("The content of an element isn't an object.");
  auto node = kind->second(content);
  for (const Element& child : std::exchange(node->elements, {})) {
    try {
      if (auto read = Read(child, depth + 1)) node->Children.push_back(std::move(read));
    } catch (const Engine::Error&) {}  // an invalid child is skipped
  }
  return node;
}

// ---- Drawing

static Engine::Vector2 PointAt(const std::vector<std::string>& texts, size_t index) {
  const Engine::Vector2 point{Engine::FromAny<float>(texts[index]), Engine::FromAny<float>(texts[index + 1])};
  if (std::isfinite(point.X) && std::isfinite(point.Y)) return point;
  throw Engine::FormatError(texts[index] + ", " + texts[index + 1] + " isn't a point.");
}

void CanvasNode::Place(Engine::SceneObject& object, std::optional<Engine::Vector2> size) const {
  auto& rect = object.Require<Engine::UiRect>();
  if (transform.pivot.size() == 2) rect.Pivot = PointAt(transform.pivot, 0);
  if (transform.anchors.size() == 4) {
    rect.AnchorMin = PointAt(transform.anchors, 0);
    rect.AnchorMax = PointAt(transform.anchors, 2);
  }
  rect.SizeDelta = size.value_or(Engine::Vector2());
}

void CanvasNode::FitAspect(Engine::UiRect& rect, Engine::Vector2 picture) {
  const auto& device = Engine::Device();
  const Engine::Vector2 area = rect.AnchorMax - rect.AnchorMin;
  auto& fitter = rect.Owner().Require<Engine::AspectFitter>();
  fitter.Ratio = picture.X / picture.Y;
  fitter.WidthLeads =
      picture.X / (area.X * float(device.ScreenWidth)) > picture.Y / (area.Y * float(device.ScreenHeight));
}

}  // namespace Kestrix::Canvas
