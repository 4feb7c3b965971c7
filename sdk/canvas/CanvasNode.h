#pragma once

#include "engine/scene/SceneObject.h"
#include "sdk/canvas/CanvasPackage.h"

namespace Kestrix::Canvas {

// An element of a layout: a described class that reads its own JSON and draws itself. Each adds itself to the table:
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

  virtual ~CanvasNode() = default;
  virtual Engine::SceneObject& Render(Engine::SceneObject& parent, const SchemaContainerRender& schema) const = 0;
  virtual bool UseSafeArea() const { return true; }

  std::vector<std::shared_ptr<CanvasNode>> Children;  // drawn below what Render gives

 private:
  static void Add(const char* name, Reader reader);
};

// A layout that has been read.
struct SchemaContainerRender {
  struct Resource {
    std::string ResourceKey, Uri;  // the file's name, and where it is
  };
  std::string Id, Context, FlowName;
  std::vector<std::shared_ptr<CanvasNode>> Elements;
  std::vector<Resource> Resources;
};

}  // namespace Kestrix::Canvas
