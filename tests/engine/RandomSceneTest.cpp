#include <gtest/gtest.h>

#include <random>

#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Json.h"
#include "engine/ui/Pointer.h"
#include "tests/support/TestFolder.h"

namespace {

// Changes its scene in ways that buttons, clips and values may do.
struct Breaker : Engine::Component {
  void DestroyIt() { Engine::Destroy(Owner()); }
  void DestroyAll() { Engine::DestroyNow(Owner().Root()); }
  void SwitchOff() {
    Engine::Ref<Engine::SceneObject> above = Owner().Parent();
    (above ? *above : Owner()).SetActive(false);
  }
  void SwitchOn() {
    for (Engine::SceneObject* child : Owner().Root().Children()) child->SetActive(true);
  }
  void Leave() { Owner().SetParent({}); }
  void Double() {
    if (++_copies < 30) Engine::Copy(Owner(), Owner().Parent());
  }
  void Reload() {
    if (++_loads < 3) Engine::Scenes::Load("a");
  }
  static inline int32_t _copies = 0, _loads = 0;
  DESCRIBED(Breaker)
};
DESCRIBE(Breaker, Engine::Component, DestroyIt, DestroyAll, SwitchOff, SwitchOn, Leave, Double, Reload);

// Generates scenes with all components of the engine, whose fields have valid but extreme values.
struct SceneWriter {
  std::mt19937 Numbers;
  int32_t Written = 0;  // number of objects so far, which are named by number

  uint32_t Draw(size_t count) { return uint32_t(Numbers() % count); }
  Engine::Any Of(const Engine::Any& list) { return list[size_t(Draw(list.Count()))]; }

  std::string Reference() { return "#" + std::to_string(Draw(12)); }
  Engine::Any Number() {
    static const Engine::Any odd = Engine::Json::Parse(R"([0, -1, 0.5, 1e9, -1e9, 1e30, "Infinity", "NaN"])");
    return Draw(3) ? Engine::Any(int64_t(Draw(200))) : Of(odd);
  }
  Engine::Any List(size_t count) {
    Engine::ValueList list;
    while (list.size() < count) list.push_back(Number());
    return list;
  }

  Engine::Any ValueOf(const Engine::Field& field) {
    static const Engine::Any wrong = Engine::Json::Parse(R"([null, [], {}, [[[]]], "x", {"type": "Clip"}, {"X": {}}])");
    static const Engine::Any texts =
        Engine::Json::Parse(R"(["", "LowerRight", "Clamped", "Free", "Filled", "<link=a>b</link> <b>c d e f"])");
    static const Engine::Any calls = Engine::Json::Parse(R"(["Stop", "Show", "Hide", "AllOff", "DestroyIt",
      "DestroyAll", "SwitchOff", "SwitchOn", "Leave", "Double", "Reload"])");
    static const Engine::Any others = Engine::Json::Parse(R"(["#1", "#2", "#3", "#4", 1, 2, ["x", "y"],
      { "Length": 0.05, "IsLooping": true, "Events": [{ "Time": 0.01, "Function": "DestroyIt" }],
        "Curves": [{ "Field": "active", "Curve": [[0, 1], [0.03, 0]] }, { "Field": "at.X", "Curve": [[0, "NaN"], [0, 5]] }] },
      { "Layers": [{ "Name": "L", "Any": [{ "To": "s" }], "States": { "s": {}, "t": { "Next": [{ "To": "s" }] } } }] }])");
    if (Draw(12) == 0) return Of(wrong);
    if (field.Kind == typeid(float) || field.Kind == typeid(int32_t)) return Number();
    if (field.Kind == typeid(bool)) return Draw(2) == 0;
    if (field.Kind == typeid(Engine::Vector2)) return List(2);
    if (field.Kind == typeid(Engine::Color)) return List(4);
    if (field.Kind == typeid(std::string)) return Of(texts);
    if (field.Name != "Changed" && field.Name != "Clicked") return Of(others);
    return Engine::ValueList{Engine::ValueList{Reference(), Of(calls)}, Engine::ValueList{Reference(), Of(calls)}};
  }

  Engine::Any FieldsOf(const Engine::Type& component) {
    Engine::Any fields = Engine::ValueMap();
    for (const Engine::Field* field : component.Fields()) {
      const bool isEvent = field->Name == "Clicked" || field->Name == "Changed";
      if (isEvent || Draw(3) == 0) fields.Set(field->Name, ValueOf(*field));
    }
    return fields;
  }

  Engine::Any Object(int32_t depth = 0) {
    static const Engine::Any components = Engine::Json::Parse(R"(["Animator", "AspectFitter", "AudioSource",
      "BoxCollider", "Button", "Camera", "Canvas", "CanvasGroup", "ClipPlayer", "DropDown", "GridGroup", "Image",
      "InputModule", "Label", "LayoutElement", "LineGroup", "Mask", "RawImage", "ScrollView", "ShadowEffect",
      "SizeFitter", "Slider", "SpriteRenderer", "TextInput", "Toggle", "ToggleGroup", "UiRect", "VideoPlayer", "Walker"])");
    Engine::Any object = Engine::ValueMap{{"name", std::to_string(Written++)}, {"active", Draw(6) > 0}};
    if (depth == 0) object.Set("Canvas", Engine::ValueMap());
    if (depth == 0) object.Set("EventSystem", Engine::ValueMap());
    for (uint32_t i = 1 + Draw(4); i > 0; --i) {
      const std::string name = Of(components).ToText();
      object.Set(name, FieldsOf(*Engine::Type::Find(name)));
    }
    object.Set("Breaker", Engine::ValueMap());
    Engine::Any children = Engine::ValueList();
    for (uint32_t i = depth < 3 ? Draw(4) : 0; i > 0; --i) children.Append(Object(depth + 1));
    object.Set("children", children);
    return object;
  }
};

TEST(RandomScene, RandomScenesLoadAndRun) {
  TestFolder folder;
  for (uint32_t seed = 0; seed < 150; ++seed) {
    SCOPED_TRACE(seed);
    SceneWriter writer{std::mt19937(seed)};
    const Engine::Any scene =
        Engine::ValueMap{{"type", "Scene"}, {"objects", Engine::ValueList{writer.Object(), writer.Object()}}};
    folder.Write("a.scene", Engine::Json::Write(scene));
    Engine::Application app({.Assets = folder.Path});
    app.Start();
    auto load = Engine::Scenes::Load("a");
    app.Frame();
    ASSERT_TRUE(load.IsDone() && load.Result());
    Breaker::_copies = Breaker::_loads = 0;
    for (int32_t i = 0; i < 12; ++i) {
      const Engine::Vector2 at{float(writer.Draw(1280)), float(writer.Draw(720))};
      if (writer.Draw(2)) Engine::Input::Press(at);
      if (writer.Draw(2)) Engine::Input::Move(at);
      if (writer.Draw(2)) Engine::Input::Release();
      const auto objects = Engine::Scenes::FindAll<Breaker>();
      if (!objects.empty()) {
        Engine::PointerEvent event{.Position = at, .PressPosition = at};
        Engine::EventSystem::Send(objects[writer.Draw(objects.size())]->Owner(), Engine::PointerKind(writer.Draw(10)),
                                  event);
      }
      app.Frame(writer.Draw(4) ? 0.02f : float(writer.Draw(3)));
    }
    for (Engine::SceneObject* root : Engine::Scenes::Active()->Roots()) Engine::Copy(*root);
    app.Frame();
  }
}

}  // namespace
