#pragma once

#include <charconv>
#include <cmath>
#include <memory>
#include <optional>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/assets/Scenes.h"
#include "engine/ui/UiRect.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::Pandrel {

// ---- Replaceable parts of the tool

struct IGlimmetModule {
  virtual ~IGlimmetModule() = default;
  virtual void SetUp() = 0;
  virtual void Abrogate() = 0;  // reverts SetUp
};
struct IInputEnvironmentModule : IGlimmetModule {};
struct IGameViewUtility : IGlimmetModule {
  virtual void SetPortraitMode() = 0;
  virtual void FocusGameView() = 0;
};

struct GlimmetModuleLocator {
  using Module = std::shared_ptr<IGlimmetModule>;

  template <class T>
  static void Add(std::shared_ptr<T> service) {
    Add(typeid(T), std::move(service));
  }
  static void Add(std::type_index type, Module service);  // ignored if the type already exists
  template <class T>
  static std::shared_ptr<T> Get() {
    return std::dynamic_pointer_cast<T>(Find(typeid(T)));
  }
  template <class T>
  static void Remove() {
    Remove(typeid(T));
  }
  static void ClearAllModules();

 private:
  static Module Find(std::type_index type);
  static void Remove(std::type_index type);
};

// The current test run.
struct GlimmetTestContext {
  static void InitializeContext(const std::vector<GlimmetModuleLocator::Module>& modules);  // each under its own class
  static void Abrogate();
  static float MinSecondsBetweenClicks();
  static void SetMinSecondsBetweenClicks(float seconds);
  static inline bool IsAbortRunRequested = false, RunningOnContext = false;
  static inline Engine::Ref<Engine::SceneObject> TestFailureObject;
};

// ---- Scene objects

// A component with a single instance: the one in a loaded scene, otherwise a new one, which is kept across scene
// changes.
template <class T>
struct LazyInstantiatedSingleton : Engine::Component {
  static T& Instance(const std::string& name = Engine::TypeName<T>()) {
    static Engine::Ref<T> instance;
    if (instance) return *instance;
    const auto existing = Engine::Scenes::FindAll<T>(true);
    if (existing.empty()) {
      auto& object = Engine::SceneObject::Create(name);
      instance = object.template Add<T>();
      Engine::KeepAcrossScenes(object);
    } else {
      instance = existing[0];
    }
    return *instance;
  }
};
struct PandrelRoutineRunner : LazyInstantiatedSingleton<PandrelRoutineRunner> {
  static PandrelRoutineRunner& ActiveRunner() { return Instance("RoutineRunner"); }
  DESCRIBED(PandrelRoutineRunner)
};
struct PermanentObject : Engine::Component {  // keeps its object across scene changes, wherever it is placed
  void HandleCreation() override;
  DESCRIBED(PermanentObject)
};

struct GlimmetUtilities {
  static constexpr Engine::Vector2 CenterOffset{0.5f, 0.5f};
  // The offset is relative to the rectangle, 0..1 from its lower left corner.
  static Engine::Vector2 GetScreenPositionForUIElement(const Engine::UiRect& rect,
                                                       Engine::Vector2 relativeInternalOffset = CenterOffset);
  // Shows or hides a panel by its CanvasGroup; a hidden one receives no taps. Returns false if nothing has changed.
  static bool SetPanelVisible(Engine::SceneObject& panel, bool isVisible);
  template <class T>
  static std::optional<T> ParseNumber(std::string_view text) {  // empty unless the text is exactly one finite number
    text = TextUtils::Trim(text);
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(double(number))) return {};
    return number;
  }
};

// ---- Functions that a game may call. They have no effect in this tool

struct PandrelVariableRegistry {
  static void PublishVariableValue(const std::string&, const Engine::Any&) {}
  static Engine::Any GetVariableValue(const std::string&) { return {}; }
};
struct PandrelNotifier {
  using Object = Engine::Ref<Engine::SceneObject>;
  static void NotifyCustomObjectCommand(const Object&, const std::string&) {}
  static void NotifyCustomMethodCommand(const std::string&, const std::string&) {}
  static void NotifyObjectClicked(const Object&) {}
  static void NotifySliderChanged(const Object&) {}
  static void NotifyBeginDrag(const Object&) {}
  static void NotifyDrop(const Object&, const Engine::Ref<Engine::Camera>& = {}) {}
  static void NotifyCheatCommand(const std::string&) {}
  static void NotifyDragToPosition(const Object&) {}
};

// ---- Records of the QA service

struct StoreTestRequest {
  std::string productName, testName, content;
  RECORD(StoreTestRequest)
};
struct StructuredLogRequest {
  std::string runId, clientId, logs;
  RECORD(StructuredLogRequest)
};
struct GlimmetResponse {
  int32_t httpStatusCode = 0;
  std::string error;
  RECORD(GlimmetResponse)
};

}  // namespace Kestrix::Pandrel
