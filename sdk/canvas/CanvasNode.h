#pragma once

#include <charconv>

#include "engine/scene/SceneObject.h"
#include "sdk/canvas/CanvasPackage.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Engine {
struct UiRect;
}

namespace Kestrix::Canvas {

// Reads what it can: a member that is missing, null or of another kind leaves its field as it was made.
void ReadFields(const Engine::Type& type, void* record, const Engine::Any& json);
template <class T>
  requires requires { T::OwnType; }
bool ReadData(const Engine::Any& json, T& record) {
  ReadFields(T::OwnType, &record, json);
  return true;
}

// An element of a layout: a described class that reads its own JSON and draws itself. Its fields have the names that
// layouts use. Each adds itself to the table:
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

  // As it stands in a layout. The content is JSON, too, written as a text.
  struct Element {
    std::string type, content;
    RECORD(Element)
  };
  // With all below it; what of that can't be read is left out. None: there is nothing to draw, or nobody knows how.
  static std::shared_ptr<CanvasNode> Read(const Element& element, int32_t depth = 0);

  virtual ~CanvasNode() = default;
  // Returns the object that its children are drawn into.
  virtual Engine::SceneObject& Render(Engine::SceneObject& parent, const SchemaRef& schema) const = 0;
  virtual bool UseSafeArea() const { return true; }

  std::vector<std::shared_ptr<CanvasNode>> Children;
  RECORD(CanvasNode)

 protected:
  // Lists of decimal numbers.
  struct RectTransform {
    std::vector<std::string> anchors, pivot{"0.5", "0.5"};
    RECORD(RectTransform)
  };
  // Without a size it fills its anchors; with one its pivot lies on them. Error for an anchor that is no number.
  void Place(Engine::SceneObject& object, std::optional<Engine::Vector2> size = {}) const;
  // Fits a picture of this size into its anchors without distortion. They are taken for shares of the whole screen.
  static void FitAspect(Engine::UiRect& rect, Engine::Vector2 picture);

  RectTransform transform;
  std::vector<Element> elements;  // read by those that describe them

 private:
  static void Add(const char* name, Reader reader);
};

// Layouts write numbers as texts. One that is missing or can't be read counts as 0.
template <class T>
T NumberAt(const std::vector<std::string>& texts, size_t place) {
  if (place >= texts.size()) return 0;
  const char* end = texts[place].data() + texts[place].size();
  T number{};
  auto read = std::from_chars(texts[place].data(), end, number);
  return read.ec == std::errc() && read.ptr == end && std::isfinite(float(number)) ? number : 0;
}
inline Engine::Vector2 SizeIn(const std::vector<std::string>& texts) {
  return {float(NumberAt<int32_t>(texts, 0)), float(NumberAt<int32_t>(texts, 1))};
}

// A layout that has been read.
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
