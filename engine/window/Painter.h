#pragma once

#include <array>
#include <vector>

#include "engine/ui/SightWalk.h"
#include "engine/window/BodyPainter.h"
#include "engine/window/GraphicPainter.h"

namespace Engine {

// Sees all that a player would see, and collects it as triangles.
class Painter {
 public:
  explicit Painter(SDL_Renderer* renderer) : _renderer(renderer), _ink(renderer) {}
  // False: all is as it was the last time, so there is nothing to draw. `scale`: of the size to the screen's.
  bool Look(Vector2 size, float scale = 1);
  void Draw(FineEdges* edges = nullptr) const { _triangles.Draw(_renderer, edges); }

 private:
  struct Node : Place {             // what is taken along to all below an object
    const Canvas* On = nullptr;     // null: it stands in the scene itself
    const Figure* In = nullptr;     // of which it is a part
    const Camera* Among = nullptr;  // the canvas stands among the bodies that this camera sees
    float Distance = 0;             // of that canvas, from the camera
  };
  // What stands in the scene itself, outside of canvases.
  struct Body {
    const Renderer* Of;
    const Figure* In;  // a part of it
    Matrix4 Within;    // from its own space to the figure's, else to the world
  };
  struct Inscription {  // what is drawn on a canvas among them
    Sighted Of;
    Node At;
  };
  struct Sighting {      // of a body by a camera
    const Renderer* Of;  // null: of Inscribed
    const Camera* By;
    Eye Sight;
    float Distance;  // of its farthest corner; of a figure's part: the figure's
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
  std::vector<const Camera*> _cameras;    // those that are on
  std::array<Ref<SceneObject>, 2> _held;  // by a finger and by the mouse
};

}  // namespace Engine
