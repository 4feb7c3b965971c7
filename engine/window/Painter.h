#pragma once

#include <array>
#include <vector>

#include "engine/ui/SightWalk.h"
#include "engine/window/BodyPainter.h"
#include "engine/window/GraphicPainter.h"

namespace Engine {

// Collects everything that a player would see, as triangles.
class Painter {
 public:
  explicit Painter(SDL_Renderer* renderer) : _renderer(renderer), _ink(renderer) {}
  // Returns false if nothing has changed since the last call, so nothing needs to be drawn. `scale`: `size` relative to
  // the screen.
  bool Look(Vector2 size, float scale = 1);
  void Draw(FineEdges* edges = nullptr) const { _triangles.Draw(_renderer, edges); }

 private:
  struct Node : Place {          // the state that each object passes on to its children
    const Canvas* On = nullptr;  // null: not on a canvas
    const Figure* In = nullptr;  // the figure that it belongs to
    // Set for a canvas that is drawn between the scene's objects, as seen by this camera.
    const Camera* Among = nullptr;
    float Distance = 0;  // of that canvas, from the camera
  };
  // An object in the scene, outside all canvases.
  struct Body {
    const Renderer* Of;
    const Figure* In;  // the figure that it belongs to, or null
    Matrix4 Within;    // from its own space to that of the figure, or to the world
  };
  struct Inscription {  // something on a canvas that is drawn between the scene's objects
    Sighted Of;
    Node At;
  };
  struct Sighting {      // a Body or Inscription as seen by one camera
    const Renderer* Of;  // null if Inscribed is set
    const Camera* By;
    Eye Sight;
    float Distance;  // of its farthest corner; for a part of a figure, that of the figure
    const Inscription* Inscribed = nullptr;
  };

  friend class SightWalk<Node, Painter>;
  void Read(Component& component, Node& node);
  static void Enter(const SceneObject& object, Node& node);
  void Face(Canvas& canvas, Node& node) const;
  void Uncover(Node& node) const { node.Window = Whole(); }
  void See(const Sighted& seen, Node& node);
  void Paint(const Sighted& seen, const Place& place);
  static void Cut(const Sighted& seen, Node& node);
  bool IsHeld(const UiRect& rect, const Node& node) const;
  void PaintBodies();
  Color Mood();
  static Sighting See(const Body& body, const Camera& camera, const Eye& eye);
  std::vector<Vector2> Whole() const { return {{0, 0}, {_size.X, 0}, _size, {0, _size.Y}}; }

  SDL_Renderer* _renderer;
  Ink _ink;
  Triangles _triangles;
  GraphicPainter _graphics{_ink, _triangles};
  BodyPainter _scenery{_ink, _triangles};
  Vector2 _size;
  float _scale = 1;
  std::vector<Body> _bodies;
  std::vector<Inscription> _inscriptions;
  std::vector<const Camera*> _cameras;    // the enabled ones
  std::array<Ref<SceneObject>, 2> _held;  // pressed by a finger and by the mouse
};

}  // namespace Engine
