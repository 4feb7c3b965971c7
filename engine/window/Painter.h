#pragma once

#include <span>
#include <unordered_set>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "engine/window/Ink.h"
#include "engine/window/Triangles.h"

namespace Engine {

// Sees all that a player would see: one walk over the scenes collects it as triangles.
class Painter {
 public:
  explicit Painter(SDL_Renderer* renderer) : _ink(renderer), _renderer(renderer) {}
  // False: all is as it was the last time, so there is nothing to draw. `scale`: of the size to the screen's.
  bool Look(Vector2 size, float scale = 1);
  void Draw() { _triangles.Draw(_renderer); }

 private:
  struct Eye {  // looks along z
    Matrix4 ToEye;
    float Focus = 0;  // pixels that one unit at distance 1 takes; 0: one unit is a pixel, wherever it lies
  };
  // Holds for an object and is taken along to all below it.
  struct Place {
    Canvas* On = nullptr;
    const Figure* In = nullptr;
    Triangles::Order Level;
    Eye Sight;  // from the object's own space; known on a canvas and in a figure
    float Alpha = 1;
    Engine::Color Shade;          // darker while it is held or can't be used
    std::vector<Vector2> Window;  // what the masks above leave, turning left; perhaps nothing
  };
  // What stands in the scene itself, outside of canvases.
  struct Body {
    const Renderer* Of;
    Matrix4 ToEye;
    int32_t Order;
    float Distance;  // of its farthest corner; of a figure's part: the figure's
  };
  struct Outline {
    Engine::Color Color;
    float Width = 0;  // share of the letter's size; 0: the letter itself
    float Drop = 0;   // of the same: how much lower it lies
  };

  void Visit(SceneObject& object, Place place);
  void Enter(Canvas& canvas, Place& place) const;
  void Enter(const Figure& figure, const Matrix4& above, Place& place) const;
  void CutOff(const UiRect& rect, Place& place) const;  // all below this mask
  bool IsHeld(const SceneObject& object) const;

  void Paint(Graphic& graphic, const Place& place);
  VertexList MeshOf(Graphic& graphic);
  void PaintOutlines(const Label& label, const VertexList& mesh, float alpha, const Place& place);
  void PaintLetter(std::span<const Vertex, 4> quad, const Place& place, const Outline& outline);

  void AddBody(const Renderer& renderer, const Place& place);
  void PaintBodies();
  void PaintSprite(const SpriteRenderer& renderer, const Place& place);
  void PaintFloor(const Shape& corners, const Texture& texture, const Place& place);
  void PaintLine(const LineRenderer& line, const Place& place);
  void PaintBox(const Renderer& box, const Place& place);

  void Add(Shape& shape, SDL_Texture* texture, const Place& place) {
    _triangles.Add(shape, texture, place.Window, place.Level);
  }
  std::vector<Vector2> Whole() const;
  Eye EyeOf(const Camera* viewer) const;
  void Project(Shape& shape, float focus) const;

  Ink _ink;
  Triangles _triangles;
  SDL_Renderer* _renderer;
  Vector2 _size;
  float _scale = 1;
  Ref<Camera> _viewer;
  std::vector<Body> _bodies;
  std::vector<Ref<SceneObject>> _held;      // by the player
  std::unordered_set<Ref<Object>> _failed;  // whose effects throw
};

}  // namespace Engine
