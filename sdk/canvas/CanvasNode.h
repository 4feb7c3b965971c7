#pragma once

#include <charconv>

#include "engine/scene/SceneObject.h"
#include "sdk/canvas/CanvasPackage.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Engine {
struct UiRect;
}

namespace Kestrix::Canvas {

// Reads all valid members; for a missing or null member, or one of another type, the field keeps its default.
void ReadFields(const Engine::Type& type, void* record, const Engine::Any& json);
template <class T>
  requires requires { T::OwnType; }
bool ReadData(const Engine::Any& json, T& record) {
  ReadFields(T::OwnType, &record, json);
  return true;
}

// Base class of the elements of a layout. Each is a described class that reads its own JSON and draws itself; its
// fields are named as in the layouts. Each registers itself:
//   static const CanvasNode::Kind<ImageNode> _image("image");
class CanvasNode {
 public:
  template <class T>
  struct Kind {
    explicit Kind(const char* name) {
      Add(name, [](const Engine::Any& content) -> std::shared_ptr<CanvasNode> {
        return std::make_shared<T>(Engine::FromAny<T>(content));
      });
    }
  };
  using Reader = std::shared_ptr<CanvasNode> (*)(const Engine::Any& content);

  // An element in a layout. `content` is a text that contains JSON.
  struct Element {
    std::string type, content;
    RECORD(Element)
  };
  // Reads an element with its children; invalid children are skipped. Returns null if there is nothing to draw or the
  // type is unknown.
  static std::shared_ptr<CanvasNode> Read(const Element& element, int32_t depth = 0);

  virtual ~CanvasNode() = default;
  // Returns the object to which the children are added.
  virtual Engine::SceneObject& Render(Engine::SceneObject& parent, const SchemaRef& schema) const = 0;
  virtual bool UseSafeArea() const { return true; }

  std::vector<std::shared_ptr<CanvasNode>> Children;
  RECORD(CanvasNode)

 protected:
  // Decimal numbers, stored as texts.
  struct RectTransform {
    std::vector<std::string> anchors, pivot{"0.5", "0.5"};
    RECORD(RectTransform)
  };
  // Without a size, the element fills its anchors; with a size, its pivot is placed on them. Throws Error if an anchor
  // isn't a number.
  void Place(Engine::SceneObject& object, std::optional<Engine::Vector2> size = {}) const;
  // Scales a picture of this size to fit into its anchors without distortion. Assumes that the anchors are relative to
  // the whole screen.
  static void FitAspect(Engine::UiRect& rect, Engine::Vector2 picture);

  RectTransform transform;
  std::vector<Element> elements;  // read only by node types that list it in DESCRIBE

 private:
  static void Add(const char* name, Reader reader);
};

// Reads a number, which layouts store as text. A missing or invalid one gives 0.
template <class T>
T NumberAt(const std::vector<std::string>& texts, size_t index) {
  if (index >= texts.size()) return 0;
  const char* end = texts[index].data() + texts[index].size();
  T number{};
  auto read = std::from_chars(texts[index].data(), end, number);
  return read.ec == std::errc() && read.ptr == end && std::isfinite(float(number)) ? number : 0;
}
inline Engine::Vector2 SizeIn(const std::vector<std::string>& texts) {
  return {float(NumberAt<int32_t>(texts, 0)), float(NumberAt<int32_t>(texts, 1))};
}

// A parsed layout.
struct SchemaContainerRender {
  struct Resource {
    std::string resource_key, uri;  // the file's name, and where it is
    RECORD(Resource)
  };
  std::string Id, Context, FlowName;
  std::vector<std::shared_ptr<CanvasNode>> Elements;
  std::vector<Resource> Resources;
};

}  // namespace Kestrix::Canvas
