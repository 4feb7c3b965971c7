#include "engine/animation/Clip.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"

namespace Engine {

DESCRIBE(ClipEvent, void, Time, Function, Text, Integer, Number, Clip);
DESCRIBE(ClipCurve, void, Field, Curve);
DESCRIBE(Clip, DataAsset, Length, IsLooping, Events, Curves);
DESCRIBE(ClipPlayer, Component, Clips, Clip, PlaysAtStart);

// ---- The fields that curves write to

static int PartOf(std::string_view name) {
  static constexpr std::string_view vector = "XYZW";
  static constexpr std::string_view color = "RGBA";
  if (name.size() != 1) return -1;
  size_t part = vector.find(name[0]);
  if (part == std::string_view::npos) part = color.find(name[0]);
  return part == std::string_view::npos ? -1 : int(part);
}

ClipRun::ClipRun(Ref<Engine::Clip> clip, SceneObject& target) : Clip(std::move(clip)), _object(target) {
  for (ClipCurve& curve : Clip->Curves) {
    std::string_view name = curve.Field;
    Ref<SceneObject> object = target;
    if (size_t colon = name.find(':'); colon != std::string_view::npos) {
      object = target.Child(name.substr(0, colon));
      name.remove_prefix(colon + 1);
    }
    Target found{&curve.Curve, object, nullptr, name, -1};
    if (size_t dot = name.rfind('.'); dot != std::string_view::npos && PartOf(name.substr(dot + 1)) >= 0) {
      found.Part = PartOf(name.substr(dot + 1));
      name = name.substr(0, dot);
      found.Member = name;
    }
    if (size_t dot = name.find('.'); object && dot != std::string_view::npos) {
      const Type* type = Type::Find(name.substr(0, dot));
      Ref<Component> component = type ? object->Find(*type) : nullptr;
      found.Into = component ? component->GetType().FindField(name.substr(dot + 1)) : nullptr;
      found.Owner = component;
    }
    bool isOwn = name == "at" || name == "turn" || name == "scale" || name == "active";
    if (!found.Owner || (!found.Into && !isOwn)) {
      if (!std::exchange(curve.IsReported, true)) {
        Log::Warning((Clip->Path.empty() ? Clip->Name : Clip->Path) + ": " + target.Name + " has no " + curve.Field);
      }
      continue;
    }
    _targets.push_back(found);
  }
}

// Returns `before` with one component of a vector or colour replaced, or `value` itself for a number.
static Any WithPart(const Any& before, int part, float value) {
  if (part < 0) return value;
  auto written = [part, value](auto whole) {
    reinterpret_cast<float*>(&whole)[part] = value;
    return Any(whole);
  };
  if (auto* v = before.As<Vector2>()) return part < 2 ? written(*v) : before;
  if (auto* v = before.As<Vector3>()) return part < 3 ? written(*v) : before;
  if (auto* v = before.As<Vector4>()) return written(*v);
  if (auto* v = before.As<Color>()) return written(*v);
  return before;
}

void ClipRun::Write() const {
  float time = Clip->Length > 0 && Clip->IsLooping ? std::fmod(Time, Clip->Length) : std::min(Time, Clip->Length);
  for (const Target& target : _targets) {
    if (!target.Owner) continue;
    float value = target.Curve->At(time);
    if (target.Into) {
      void* owner = &*target.Owner;
      target.Into->Set(owner, target.Part < 0 ? Any(value) : WithPart(target.Into->Get(owner), target.Part, value));
      continue;
    }
    auto& object = static_cast<SceneObject&>(*target.Owner);
    if (target.Member == "active") {
      object.SetActive(value >= 0.5f);
    } else if (target.Member == "at") {
      object.SetLocalPosition(WithPart(object.LocalPosition(), target.Part, value).Get<Vector3>());
    } else if (target.Member == "turn") {
      object.SetLocalAngles(WithPart(object.LocalAngles(), target.Part, value).Get<Vector3>());
    } else if (target.Part < 0) {
      object.SetLocalScale({value, value, value});
    } else {
      object.SetLocalScale(WithPart(object.LocalScale(), target.Part, value).Get<Vector3>());
    }
  }
}

// ---- Time and events

static Any ArgumentOf(const ClipEvent& event, const std::type_index& wanted) {
  if (wanted == typeid(std::string)) return event.Text;
  if (wanted == typeid(int32_t)) return event.Integer;
  if (wanted == typeid(float)) return event.Number;
  return event;
}

void ClipRun::Fire(float after, float until) {
  auto events = Clip->Events;  // copied, since a handler may remove the clip
  for (const ClipEvent& event : events) {
    if (event.Time <= after || event.Time > until || !_object) continue;
    bool isKnown = false;
    for (Component* component : _object->Components()) {
      const NamedOperation* operation = component->GetType().FindOperation(event.Function);
      if (!operation || !component->GetLife()->IsAlive()) continue;
      isKnown = true;
      FrameClock::Guard("The clip event " + event.Function + " failed", [&] {
        Any argument = operation->Parameters.empty() ? Any() : ArgumentOf(event, operation->Parameters[0]);
        operation->Call(*component, std::span(&argument, operation->Parameters.empty() ? 0 : 1));
      });
    }
    if (!isKnown) Log::Error("Nothing on " + _object->Name + " has the operation " + event.Function + ".", _object);
  }
}

void ClipRun::Advance(float seconds) {
  if (!Clip) return;
  float before = std::exchange(HasBegun, true) ? Time : -1;
  Time += seconds;
  const float length = Clip->Length;
  // the state may end in this step, so the last events must fire
  if (!Clip->IsLooping && Time < length && NormalizedTime() + 1e-5f >= 1) Time = length;
  Write();
  if (!Clip->IsLooping || length <= 0) {
    Fire(before, std::min(Time, std::max(length, 0.0f)));
    return;
  }
  float round = std::floor(std::max(before, 0.0f) / length) * length;
  while (Clip && round + length <= Time) {  // the rest of this loop, then whole ones
    Fire(before - round, length);
    round += length;
    before = round - 1;
  }
  if (Clip) Fire(before - round, Time - round);
}

float ClipRun::NormalizedTime() const { return Clip && Clip->Length > 0 ? Time / Clip->Length : HasBegun ? 1 : 0; }

// ---- The player

namespace {
std::vector<ClipPlayer*> _players;
const FrameStep _step(FrameStep::When::Animate, [] {
  auto players = _players;
  for (ClipPlayer* player : players) {
    const bool isLeft = std::ranges::count(_players, player) > 0;
    if (!isLeft || !player->IsActiveAndEnabled()) continue;
    FrameClock::Guard([&] { return "The clip of " + player->Owner().Name + " failed"; },
                      [&] { player->Step(Time::Delta()); });
  }
});
}  // namespace

void ClipPlayer::HandleEnable() {
  _players.push_back(this);
  if (PlaysAtStart) Play();
}
void ClipPlayer::HandleDisable() { std::erase(_players, this); }

bool ClipPlayer::Play(std::string_view name) {
  Ref<Engine::Clip> clip = Clip;
  if (!name.empty() && !(clip && clip->Name == name)) {
    auto found =
        std::ranges::find_if(Clips, [&](const auto& candidate) { return candidate && candidate->Name == name; });
    clip = found == Clips.end() ? nullptr : *found;
  }
  if (!clip) return false;
  _run = std::make_shared<ClipRun>(clip, Owner());
  if (clip->Length <= 0) Step(0);
  return true;
}

void ClipPlayer::Stop() { _run.reset(); }

void ClipPlayer::SetSpeed(std::string_view name, float speed) {
  std::erase_if(_speeds, [&](const auto& entry) { return entry.first == name; });
  _speeds.emplace_back(name, speed);
}

void ClipPlayer::Step(float seconds) {
  auto run = _run;  // an event may play another clip
  if (!run) return;
  for (const auto& [name, speed] : _speeds) {
    if (run->Clip && name == run->Clip->Name) seconds *= speed;
  }
  run->Advance(seconds);
  if (_run == run && run->IsOver()) _run.reset();
}

}  // namespace Engine
