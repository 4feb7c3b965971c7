#include "engine/ui/Hits.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/ui/SightWalk.h"

namespace Engine {

namespace {

// Transforms the ray through a screen point into the space of each object it visits.
struct HitSearch {
  struct Way {
    const Canvas* On = nullptr;
    DrawOrder Level;
    Vector3 From, Along;
    bool IsCut = false;      // a mask above hides this point
    bool IsBlocked = false;  // a group above ignores taps
    float Alpha = 1;
  };
  Vector2 Screen;
  bool WantsAll;
  std::vector<Hit> Hits;

  static void Read(Component&, Way&) {}

  static void Enter(const SceneObject& object, Way& way) {
    if (!way.On) return;
    way.From = way.From - object.LocalPosition();
    if (Quaternion turn = object.LocalRotation(); turn != Quaternion()) {
      way.From = turn.Inverse() * way.From;
      way.Along = turn.Inverse() * way.Along;
    }
    if (Vector3 scale = object.LocalScale(); scale != Vector3{1, 1, 1}) {
      auto divide = [scale](Vector3 v) {
        return Vector3{scale.X == 0 ? INFINITY : v.X / scale.X, scale.Y == 0 ? INFINITY : v.Y / scale.Y,
                       scale.Z == 0 ? v.Z : v.Z / scale.Z};  // an object scaled to zero is never hit
      };
      way.From = divide(way.From);
      way.Along = divide(way.Along);
    }
  }

  void Face(Canvas& canvas, Way& way) const {
    const Ray ray = canvas.RayThrough(Screen);
    way.From = canvas.Owner().ToLocal(ray.Origin);
    way.Along = canvas.Owner().ToLocal(ray.Origin + ray.Direction) - way.From;
  }

  static void Uncover(Way& way) { way.IsCut = false; }

  void See(const Sighted& seen, Way& way) {
    if (seen.Group) {
      way.IsBlocked |= !seen.Group->BlocksPointer;
      way.Alpha *= seen.Group->Alpha;
    }
    if (!way.On || !seen.Rect || seen.Graphics.empty() || way.IsCut) return;
    const bool isTouched = !way.IsBlocked && std::ranges::any_of(seen.Graphics, &Graphic::ReceivesPointer);
    if (!isTouched && !WantsAll) return;
    if (IsInside(*seen.Rect, way)) Hits.push_back({way.Level, Hits.size(), seen.Object, isTouched, way.Alpha});
  }

  static void Cut(const Sighted& seen, Way& way) {
    way.IsCut = way.IsCut || (seen.Mask->IsRectangle && !IsInside(*seen.Rect, way));
  }

  static bool IsInside(const UiRect& rect, const Way& way) {
    if (way.Along.Z == 0) return false;  // seen edge-on
    const float distance = -way.From.Z / way.Along.Z;
    const Vector3 point = way.From + way.Along * distance;
    return distance >= 0 && rect.Local().Contains({point.X, point.Y});
  }
};

}  // namespace

static std::vector<Hit> Search(Vector2 screen, bool wantsAll) {
  HitSearch search{screen, wantsAll, {}};
  SightWalk<HitSearch::Way, HitSearch>{search};
  std::ranges::sort(search.Hits, std::ranges::greater(), [](const Hit& hit) { return std::tie(hit.Level, hit.Place); });
  return std::move(search.Hits);
}

std::vector<Hit> TouchedAt(Vector2 screen) { return Search(screen, false); }
std::vector<Hit> GraphicsAt(Vector2 screen) { return Search(screen, true); }

}  // namespace Engine
