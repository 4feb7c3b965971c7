#include "sdk/canvas/SchemaRenderService.h"

#include "engine/device/Device.h"
#include "engine/ui/UiRect.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/canvas/CanvasNode.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::Canvas {

using Analytics::AnalyticsPackage;
namespace Vocabulary = Analytics::Vocabulary;

// ---- The canvas

Engine::SceneObject& SchemaRenderService::GetCanvas() {
  if (_canvas) return *_canvas;
  _canvas = Engine::SceneObject::Create("BrisomiCanvas");
  auto& canvas = _canvas->Add<Engine::Canvas>();
  canvas.SortingOrder = _sortOrder;
  const bool isLandscape = Engine::Device().Orientation.starts_with("Landscape");
  canvas.ReferenceSize = isLandscape ? Engine::Vector2{1280, 720} : Engine::Vector2{720, 1280};
  return *_canvas;
}

static Engine::SceneObject& CreateContainer(const std::string& name, Engine::SceneObject& parent,
                                            const Engine::Rect& area) {
  auto& container = Engine::SceneObject::Create(name, parent);
  auto& rect = container.Add<Engine::UiRect>();
  rect.AnchorMin = {area.X, area.Y};
  rect.AnchorMax = {area.X + area.Width, area.Y + area.Height};
  rect.SizeDelta = {};
  return container;
}

static Engine::Rect SafeArea() {
  const auto& device = Engine::Device();
  const auto width = float(std::max(device.ScreenWidth, 1));
  const auto height = float(std::max(device.ScreenHeight, 1));
  const Engine::Rect& safe = device.SafeArea;
  return {safe.X / width, safe.Y / height, safe.Width / width, safe.Height / height};
}

void SchemaRenderService::CloseCanvas(CanvasCloseReason canvasCloseReason) {
  std::vector<std::string> ids;
  if (_canvas) {
    for (const Engine::SceneObject* container : _canvas->Children()) ids.push_back(container->Name);
  }
  std::ranges::reverse(ids);
  Engine::Destroy(_canvas);
  if (!ids.empty()) OnCanvasClosed.Raise(ids, canvasCloseReason);
}

// ---- Drawing

static void DrawTree(const CanvasNode& node, Engine::SceneObject& parent, const SchemaRef& schema) {
  Engine::SceneObject& drawn = node.Render(parent, schema);
  for (const auto& child : node.Children) DrawTree(*child, drawn, schema);
}

bool SchemaRenderService::Draw(const SchemaRef& schema) {
  if (schema->Elements.empty()) return false;
  Engine::SceneObject& canvas = GetCanvas();
  Engine::SceneObject& container = CreateContainer(schema->Id, canvas, {0, 0, 1, 1});
  Engine::SceneObject& safeContainer = CreateContainer(schema->Id + "SafeArea", container, SafeArea());
  try {
    for (const auto& node : schema->Elements) DrawTree(*node, node->UseSafeArea() ? safeContainer : container, schema);
    return true;
  } catch (const std::exception&) {
    if (auto reporter = ErrorReporter::ErrorReporterPackage::ErrorReporterApi) {
      reporter->ReportException(std::current_exception(),
                                "[CANVAS] SchemaRenderService: Can't draw schema: " + schema->Id);
    }
  }
  Engine::Destroy(container);
  if (canvas.Children().empty()) Engine::Destroy(canvas);
  return false;
}

// ---- Analytics

static Analytics::UIEvent EventOf(const SchemaContainerRender& schema) {
  auto either = [](const std::string& first, const std::string& otherwise) {
    return first.empty() ? otherwise : first;
  };
  auto ifAny = [](const std::string& text) { return text.empty() ? Analytics::Text() : text; };
  const auto& funnel = *AnalyticsPackage::FunnelTrackingApi;
  Analytics::UIEvent event{.ScreenId = either(funnel.ScreenId(), schema.Id),
                           .ScreenName = either(funnel.ScreenName(), schema.Id),
                           .ScreenType = Vocabulary::UIScreenType::Popup(),
                           .ScreenCategory = either(funnel.ScreenCategory(), "CanvasPackage"),
                           .ScreenSubcategory = ifAny(either(funnel.ScreenSubcategory(), schema.Context)),
                           .InteractionType = {},
                           .PreviousScreenCategory = ifAny(funnel.PreviousScreenCategory()),
                           .FlowName = ifAny(funnel.FunnelName())};
  if (event.FlowName) event.FlowOrder = funnel.FunnelOrder();
  return event;
}

void SchemaRenderService::TrackButtonInteraction(const SchemaContainerRender& schema,
                                                 const std::string& interactionObject) const {
  Analytics::UIEvent event = EventOf(schema);
  event.InteractionType = Vocabulary::UIInteractionType::Tap();
  event.InteractionObject = interactionObject;
  AnalyticsPackage::AnalyticsEventApi->TrackUI(event);
}

void SchemaRenderService::Render(const SchemaRef& schema, Engine::Callback<void()> successCallback,
                                 Engine::Callback<void()> failureCallback) {
  if (!Draw(schema)) return failureCallback();
  successCallback();  // called first, since it may start the funnel to which the event belongs
  Analytics::UIEvent event = EventOf(*schema);
  event.InteractionType = Vocabulary::UIInteractionType::Load();
  event.InteractionObject = schema->Id;
  event.InteractionObjectCategory = Vocabulary::UIInteractionObjectCategory::Display();
  AnalyticsPackage::AnalyticsEventApi->TrackUI(event);
  OnCanvasOpen.Raise(schema->Id);
}

}  // namespace Kestrix::Canvas
