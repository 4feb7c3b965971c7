#pragma once

#include <map>
#include <span>
#include <tuple>
#include <unordered_set>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "engine/window/Ink.h"

namespace Engine {

// Sees all that a player would see: one walk over the scenes collects triangles, in pixels from the upper left.
class Painter {
 public:
  explicit Painter(SDL_Renderer* renderer) : _ink(renderer), _renderer(renderer) {}
  // False: the points are those of the last time, so there is nothing to draw. `scale`: of the size to the screen's.
  bool Look(Vector2 size, float scale = 1);
  void Draw();

 private:
  using Order = std::tuple<bool, float, int32_t>;  // Canvas::DrawOrder
  struct Corner {
    Vector3 At;
    Engine::Color Color;
    float U = 0, V = 0;
    friend Vector2 Flat(const Corner& corner) { return {corner.At.X, corner.At.Y}; }
    friend Corner Between(const Corner& a, const Corner& b, float share) {
      return {a.At + (b.At - a.At) * share, a.Color + (b.Color - a.Color) * share, a.U + (b.U - a.U) * share,
              a.V + (b.V - a.V) * share};
    }
  };
  using Shape = std::vector<Corner>;  // convex
  struct Eye {                        // looks along z
    Matrix4 ToEye;
    float Focus = 0;  // pixels that one unit at distance 1 takes; 0: one unit is a pixel, wherever it lies
  };
  // Holds for an object and is taken along to all below it.
  struct Place {
    Canvas* On = nullptr;
    Order Level;
    Eye Sight;  // from the object's own space
    float Alpha = 1;
    std::vector<Vector2> Window;  // what the masks above leave, turning left; perhaps nothing
  };
  struct Run {  // triangles with one texture
    SDL_Texture* Texture = nullptr;
    std::vector<SDL_Vertex> Points;
    bool operator==(const Run& other) const;
  };
  struct Box {
    const Renderer* Of;
    Matrix4 ToEye;
    float Distance;  // of its farthest corner
  };

  void Visit(SceneObject& object, Place place);
  void Enter(Canvas& canvas, Place& place) const;
  void CutOff(const UiRect& rect, Place& place) const;  // all below this mask
  void Paint(Graphic& graphic, const Place& place);
  VertexList MeshOf(Graphic& graphic);
  void PaintLetter(std::span<const Vertex, 4> quad, const Place& place);
  void PaintBoxes();
  void PaintBox(const Box& box, const Place& ground);
  static bool IsUpright(const Shape& shape);
  static void CutToTexture(Shape& shape);
  void Add(Shape& shape, SDL_Texture* texture, const Place& place);
  static bool MakeRectangle(Shape& shape, SDL_Texture* texture);
  void AddPieces(const Shape& shape, SDL_Texture* texture, const Place& place);
  void AddTriangles(const Shape& shape, SDL_Texture* texture, const Place& place);
  std::vector<Vector2> Whole() const;
  Eye EyeOf(const Camera* viewer) const;
  void Project(Shape& shape, float focus) const;

  Ink _ink;
  SDL_Renderer* _renderer;
  Vector2 _size;
  float _scale = 1;
  std::map<Order, std::vector<Run>> _runs;
  std::vector<Box> _boxes;
  std::unordered_set<Ref<Object>> _failed;  // whose effects throw
};

}  // namespace Engine
