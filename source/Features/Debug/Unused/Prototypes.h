#pragma once

#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/assets/DataAsset.h"
#include "engine/render/Camera.h"
#include "source/Common/ViewModels/ViewModel.h"

// Parts of the game that prototypes of screens and the benchmarks' program need.
namespace Quib {

// ---- Screens that are tried out before there is data

class EmptyViewModel : public ViewModel {
  DESCRIBED(EmptyViewModel)
};

class EmptyScrollableViewModel : public ViewModel {  // a list of empty rows
 public:
  PropertyBinding<std::vector<Engine::Any>> NullableContexts;
  void OnSceneStart() override;

 private:
  int32_t _contextsNumber = 1024;
  DESCRIBED(EmptyScrollableViewModel)
};

struct PaletteObject : Engine::DataAsset {
  std::string objectName = "PaletteObj";
  Engine::Gradient GradientMap0, GradientMap1, GradientMap2;
  DESCRIBED(PaletteObject)
};

struct DebugCharacterHeadTransform : Engine::Component {  // marks a character's head for tools
  Engine::Ref<Engine::Camera> LocalCamera;
  Engine::Ref<Engine::SceneObject> HeadTransform, Character;
  DESCRIBED(DebugCharacterHeadTransform)
};

// Components of old scenes. They do nothing.
struct Drop : Engine::Component {
  DESCRIBED(Drop)
};
struct PandrelDebugCommandSender : Engine::Component {
  DESCRIBED(PandrelDebugCommandSender)
};

// ---- Benchmarks

struct Benchmarker {
  static constexpr const char* Version = "1.5.5";
};
struct BenchmarkerProjectSettings {
  static inline const std::string OverrideProductName;
};
struct BenchmarkerSettings : Engine::DataAsset {
  std::vector<std::string> _jobsToIgnore;
  DESCRIBED(BenchmarkerSettings)
};
struct StoreBenchmarkReportRequest {
  std::string ReportName, Content;
  RECORD(StoreBenchmarkReportRequest)
};

// Starts the game from the first scene of the benchmarks' program.
class BenchmarkPreloader : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(BenchmarkPreloader)
};

// Stores a new value, and returns whether it differs from the old one.
struct CustomSetPropertyUtility {
  template <class T>
  static bool Set(T& currentValue, const T& newValue) {
    if (currentValue == newValue) return false;
    currentValue = newValue;
    return true;
  }
  static bool SetColor(Engine::Color& current, const Engine::Color& value) { return Set(current, value); }
  template <class T>
  static bool SetStruct(T& current, const T& value) {
    return Set(current, value);
  }
  template <class T>
  static bool SetClass(Engine::Ref<T>& current, const Engine::Ref<T>& value) {
    return Set(current, value);
  }
};

}  // namespace Quib
