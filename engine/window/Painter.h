#pragma once

#include <array>
#include <vector>

#include "engine/ui/VisibleObjectWalk.h"
#include "engine/window/GraphicPainter.h"
#include "engine/window/SceneItemPainter.h"

namespace Engine {

// Collects everything that a player would see, as triangles.
class Painter {
 public:
  explicit Painter(SDL_Renderer* renderer) : _renderer(renderer), _textures(renderer) {}
  // Returns false if nothing has changed since the last call, so nothing needs to be drawn. `scale`: `size` relative to
  // the screen.
  bool Update(Vector2 size, float scale = 1);
  void Draw(SmoothRenderer* edges = nullptr) const { _triangles.Draw(_renderer, edges); }

 private:
  struct Node : PaintState {     // the state that each object passes on to its children
    const Canvas* On = nullptr;  // null: not on a canvas
    const Figure* In = nullptr;  // the figure that it belongs to
    // Set for a canvas that is drawn between the scene's objects, as seen by this camera.
    const Camera* WorldCamera = nullptr;
    float Distance = 0;  // of that canvas, from the camera
  };
  // An object in the scene, outside all canvases.
  struct SceneItem {
    const Renderer* Of;
    const Figure* In;  // the figure that it belongs to, or null
    Matrix4 Within;    // from its own space to that of the figure, or to the world
  };
  struct CanvasItem {  // something on a canvas that is drawn between the scene's objects
    VisibleObject Of;
    Node At;
  };
  struct VisibleItem {   // a SceneItem or CanvasItem as seen by one camera
    const Renderer* Of;  // null if OnCanvas is set
    const Camera* By;
    Projection Sight;
    float Distance;  // of its farthest corner; for a part of a figure, that of the figure
    const CanvasItem* OnCanvas = nullptr;
  };

  friend class VisibleObjectWalk<Node, Painter>;
  void Read(Component& component, Node& node);
  static void Enter(const SceneObject& object, Node& node);
  void EnterCanvas(Canvas& canvas, Node& node) const;
  void ResetClip(Node& node) const { node.Window = Whole(); }
  void Visit(const VisibleObject& seen, Node& node);
  void Paint(const VisibleObject& seen, const PaintState& place);
  static void Clip(const VisibleObject& seen, Node& node);
  bool IsHeld(const UiRect& rect, const Node& node) const;
  void PaintSceneItems();
  Color SceneTint();
  static VisibleItem Visit(const SceneItem& body, const Camera& camera, const Projection& eye);
  std::vector<Vector2> Whole() const { return {{0, 0}, {_size.X, 0}, _size, {0, _size.Y}}; }

  SDL_Renderer* _renderer;
  TextureCache _textures;
  Triangles _triangles;
  GraphicPainter _graphicPainter{_textures, _triangles};
  SceneItemPainter _scenePainter{_textures, _triangles};
  Vector2 _size;
  float _scale = 1;
  std::vector<SceneItem> _sceneItems;
  std::vector<CanvasItem> _canvasItems;
  std::vector<const Camera*> _cameras;    // the enabled ones
  std::array<Ref<SceneObject>, 2> _held;  // pressed by a finger and by the mouse
};

}  // namespace Engine
