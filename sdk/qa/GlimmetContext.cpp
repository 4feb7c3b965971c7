/*
 * Holds the shared state of a test run and the registry of its replaceable modules, with some
 * helpers for interface objects. InitializeContext resets the flags and registers the modules,
 * each of which is set up when it is added; Abrogate takes them out again and reverts them. All
 * this state is static, so the function given to _part puts it back to its starting values.
 */
#include "sdk/qa/GlimmetContext.h"

#include <map>

#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "sdk/qa/PandrelSettings.h"

namespace Kestrix::Pandrel {

DESCRIBE(PandrelRoutineRunner, Engine::Component);
DESCRIBE(PermanentObject, Engine::Component);
DESCRIBE(StoreTestRequest, void, productName, testName, content);
DESCRIBE(StructuredLogRequest, void, runId, clientId, logs);
DESCRIBE(GlimmetResponse, void, httpStatusCode, error);

static constexpr float _leastSecondsBetweenClicks = 0.81f;
static float _minSecondsBetweenClicks = _leastSecondsBetweenClicks;
static std::map<std::type_index, GlimmetModuleLocator::Module> _modules;
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr, [] {
  // Drops the modules without calling their Abrogate, unlike ClearAllModules.
  _modules.clear();
  _minSecondsBetweenClicks = _leastSecondsBetweenClicks;
  GlimmetTestContext::IsAbortRunRequested = GlimmetTestContext::RunningOnContext = false;
  GlimmetTestContext::TestFailureObject = nullptr;
});

void GlimmetModuleLocator::Add(std::type_index type, Module service) {
  // An existing entry stays, and SetUp runs only for a module that was really stored.
  const auto [added, isNew] = _modules.emplace(type, service);
  if (isNew) service->SetUp();
}
GlimmetModuleLocator::Module GlimmetModuleLocator::Find(std::type_index type) {
  if (const auto found = _modules.find(type); found != _modules.end()) return found->second;
  Engine::Log::Error("No service registered for type " + Engine::FullTypeName(type));
  return nullptr;
}
void GlimmetModuleLocator::Remove(std::type_index type) {
  // The entry leaves the map before Abrogate runs, while the extracted node keeps the module alive
  // during the call. An unknown type does nothing.
  if (const auto removed = _modules.extract(type)) removed.mapped()->Abrogate();
}
void GlimmetModuleLocator::ClearAllModules() {
  // Empties the map first and loops over the old content, so a module may add or remove others in
  // its Abrogate without disturbing the loop.
  for (const auto& [type, module] : std::exchange(_modules, {})) module->Abrogate();
}

void GlimmetTestContext::InitializeContext(const std::vector<GlimmetModuleLocator::Module>& modules) {
  RunningOnContext = true;
  IsAbortRunRequested = false;
  TestFailureObject = nullptr;
  for (const auto& module : modules) {
    // typeid of a reference gives the object's actual class. Get therefore finds such a module by
    // that class, not by an interface it implements.
    const IGlimmetModule& itself = *module;
    GlimmetModuleLocator::Add(typeid(itself), module);
  }
}
void GlimmetTestContext::Abrogate() {
  IsAbortRunRequested = false;
  TestFailureObject = nullptr;
  RunningOnContext = true;
  GlimmetModuleLocator::ClearAllModules();
}

float GlimmetTestContext::MinSecondsBetweenClicks() {
  const auto settings = PandrelSettings::Instance();
  // The larger value wins, so the settings can lengthen the pause but not shorten it: 0.81 here
  // and 2 there give 2; 0.81 and 0.5 give 0.81.
  return std::max(_minSecondsBetweenClicks, settings ? settings->_minSecondsBetweenActions : 0);
}
void GlimmetTestContext::SetMinSecondsBetweenClicks(float seconds) { _minSecondsBetweenClicks = seconds; }

void PermanentObject::HandleCreation() {
  Owner().SetParent(nullptr);
  Engine::KeepAcrossScenes(Owner());
}

Engine::Vector2 GlimmetUtilities::GetScreenPositionForUIElement(const Engine::UiRect& rect,
                                                                Engine::Vector2 relativeInternalOffset) {
  const auto corners = rect.WorldCorners();
  const auto canvas = rect.Owner().FindAbove<Engine::Canvas>();
  const auto viewer = canvas ? canvas->Root().Viewer() : nullptr;
  const auto onScreen = [&](Engine::Vector3 corner) {
    // Without a viewer, the corners are taken as screen positions already.
    return viewer ? viewer->ToScreen(corner) : Engine::Vector2{corner.X, corner.Y};
  };
  const Engine::Vector2 low = onScreen(corners[0]);
  const Engine::Vector2 high = onScreen(corners[2]);
  // With edges at 100 and 300, an offset of 0.25 gives 150; an offset of 1.5 is treated as 1.
  return {std::lerp(low.X, high.X, std::clamp(relativeInternalOffset.X, 0.0f, 1.0f)),
          std::lerp(low.Y, high.Y, std::clamp(relativeInternalOffset.Y, 0.0f, 1.0f))};
}

bool GlimmetUtilities::SetPanelVisible(Engine::SceneObject& panel, bool isVisible) {
  auto& group = panel.Require<Engine::CanvasGroup>();
  // At an alpha of 0.3 a panel counts as hidden: hiding it changes nothing, showing it sets 1.
  if (group.Alpha > 0.5f == isVisible) return false;
  group.Alpha = isVisible ? 1 : 0;
  group.BlocksPointer = group.IsInteractable = isVisible;
  return true;
}

}  // namespace Kestrix::Pandrel
