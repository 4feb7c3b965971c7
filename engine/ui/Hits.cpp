#include "engine/ui/Hits.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/ui/VisibleObjectWalk.h"

namespace Engine {

namespace {

// Transforms the ray through a screen point into the space of each object it visits.
struct HitSearch {
  struct State {
    const Engine::Canvas* Canvas = nullptr;
    DrawOrder Level;
    Vector3 From, Along;
    bool IsClipped = false;  // a mask above hides this point
    bool IsBlocked = false;  // a group above ignores taps
    float Alpha = 1;
  };
  Vector2 Screen;
  bool WantsAll;
  std::vector<Hit> Hits;

  static void Read(Component&, State&) {}

  static void Enter(const SceneObject& object, State& state) {
    if (!state.Canvas) return;
    state.From = state.From - object.LocalPosition();
    if (Quaternion turn = object.LocalRotation(); turn != Quaternion()) {
      state.From = turn.Inverse() * state.From;
      state.Along = turn.Inverse() * state.Along;
    }
    if (Vector3 scale = object.LocalScale(); scale != Vector3{1, 1, 1}) {
      auto divide = [scale](Vector3 v) {
        return Vector3{scale.X == 0 ? INFINITY : v.X / scale.X, scale.Y == 0 ? INFINITY : v.Y / scale.Y,
                       scale.Z == 0 ? v.Z : v.Z / scale.Z};  // an object scaled to zero is never hit
      };
      state.From = divide(state.From);
      state.Along = divide(state.Along);
    }
  }

  void EnterCanvas(Canvas& canvas, State& state) const {
    const Ray ray = canvas.RayThrough(Screen);
    state.From = canvas.Owner().ToLocal(ray.Origin);
    state.Along = canvas.Owner().ToLocal(ray.Origin + ray.Direction) - state.From;
  }

  static void ResetClip(State& state) { state.IsClipped = false; }

  void Visit(const VisibleObject& visible, State& state) {
    if (visible.Group) {
      state.IsBlocked |= !visible.Group->BlocksPointer;
      state.Alpha *= visible.Group->Alpha;
    }
    if (!state.Canvas || !visible.Rect || visible.Graphics.empty() || state.IsClipped) return;
    const bool isTouched = !state.IsBlocked && std::ranges::any_of(visible.Graphics, &Graphic::ReceivesPointer);
    if (!isTouched && !WantsAll) return;
    if (IsInside(*visible.Rect, state))
      Hits.push_back({state.Level, Hits.size(), visible.Object, isTouched, state.Alpha});
  }

  static void Clip(const VisibleObject& visible, State& state) {
    state.IsClipped = state.IsClipped || (visible.Mask->IsRectangle && !IsInside(*visible.Rect, state));
  }

  static bool IsInside(const UiRect& rect, const State& state) {
    if (state.Along.Z == 0) return false;  // seen edge-on
    const float distance = -state.From.Z / state.Along.Z;
    const Vector3 point = state.From + state.Along * distance;
    return distance >= 0 && rect.Local().Contains({point.X, point.Y});
  }
};

}  // namespace

static std::vector<Hit> Search(Vector2 screen, bool wantsAll) {
  HitSearch search{screen, wantsAll, {}};
  VisibleObjectWalk<HitSearch::State, HitSearch>{search};
  std::ranges::sort(search.Hits, std::ranges::greater(), [](const Hit& hit) { return std::tie(hit.Level, hit.Place); });
  return std::move(search.Hits);
}

std::vector<Hit> TouchedAt(Vector2 screen) { return Search(screen, false); }
std::vector<Hit> GraphicsAt(Vector2 screen) { return Search(screen, true); }

}  // namespace Engine
