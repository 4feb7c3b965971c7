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
  void Draw(SmoothRenderer* smooth = nullptr) const { _triangles.Draw(_renderer, smooth); }

 private:
  struct Node : PaintState {                 // the state that each object passes on to its children
    const Engine::Canvas* Canvas = nullptr;  // the nearest one; null: not on a canvas
    const Engine::Figure* Figure = nullptr;  // the figure that it belongs to
    // Set for a canvas that is drawn between the scene's objects, as seen by this camera.
    const Camera* WorldCamera = nullptr;
    float Distance = 0;  // of that canvas, from the camera
  };
  // An object in the scene, outside all canvases.
  struct SceneItem {
    const Engine::Renderer* Renderer;
    const Engine::Figure* Figure;  // the figure that it belongs to, or null
    Matrix4 Transform;             // from its own space to that of the figure, or to the world
  };
  struct CanvasItem {  // something on a canvas that is drawn between the scene's objects
    VisibleObject Object;
    Node State;
  };
  struct VisibleItem {                 // a SceneItem or CanvasItem as seen by one camera
    const Engine::Renderer* Renderer;  // null if OnCanvas is set
    const Engine::Camera* Camera;
    Engine::Projection Projection;
    float Distance;  // of its farthest corner; for a part of a figure, that of the figure
    const CanvasItem* OnCanvas = nullptr;
  };

  friend class VisibleObjectWalk<Node, Painter>;  // calls the next six functions
  void Read(Component& component, Node& node);
  static void Enter(const SceneObject& object, Node& node);
  void EnterCanvas(Canvas& canvas, Node& node) const;
  void ResetClip(Node& node) const { node.Window = Whole(); }
  void Visit(const VisibleObject& visible, Node& node);
  static void Clip(const VisibleObject& visible, Node& node);

  void Paint(const VisibleObject& visible, const PaintState& state);
  bool IsHeld(const UiRect& rect, const Node& node) const;
  void PaintSceneItems();
  Color SceneTint();
  static VisibleItem Project(const SceneItem& item, const Camera& camera, const Projection& projection);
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
