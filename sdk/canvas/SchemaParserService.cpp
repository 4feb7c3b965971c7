#include "sdk/canvas/SchemaParserService.h"

#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "sdk/canvas/CanvasNode.h"
#include "sdk/core/BackgroundWork.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"

namespace Kestrix::Canvas {

// A layout contains one of these for each supported version of the renderer.
struct CanvasRenderElement {
  std::string version;
  std::vector<CanvasNode::Element> content;
  std::vector<SchemaContainerRender::Resource> resources;
  RECORD(CanvasRenderElement)
};
struct CanvasElement {
  std::vector<CanvasRenderElement> canvas;
  std::string schema_context, flow_name;
  RECORD(CanvasElement)
};
DESCRIBE(SchemaContainerRender::Resource, void, resource_key, uri);
DESCRIBE(CanvasRenderElement, void, version, content, resources);
DESCRIBE(CanvasElement, void, canvas, schema_context, flow_name);

// ---- Versions: "3.1" comes before "3.1.0".

using Version = std::vector<int32_t>;
static const Version _schemaVersion{3, 1, 0};

static Version ReadVersion(const std::string& text) {
  Version version;
  const char* end = text.data() + text.size();
  for (const char* at = text.data();; ++at) {
    int32_t number = -1;
    const auto read = std::from_chars(at, end, number);
    if (read.ec != std::errc() || number < 0) break;
    version.push_back(number);
    at = read.ptr;
    if (at == end && version.size() >= 2 && version.size() <= 4) return version;
    if (at == end || *at != '.') break;
  }
  throw Engine::FormatError("'" + text + "' isn't a valid layout version.");
}

static const CanvasRenderElement* Choose(const std::vector<CanvasRenderElement>& canvas) {
  const CanvasRenderElement* chosen = nullptr;
  Version newest;
  for (const CanvasRenderElement& element : canvas) {
    Version version = ReadVersion(element.version);
    if (version > _schemaVersion || (chosen && version <= newest)) continue;
    chosen = &element;
    newest = std::move(version);
  }
  return chosen;
}

// ---- Layouts

static SchemaRef Read(const std::string& id, const std::string& text) {
  auto schema = std::make_shared<SchemaContainerRender>();
  schema->Id = id;
  if (text.empty()) return schema;
  const Engine::Any json = Engine::Json::Parse(text);
  if (!json.Is<Engine::ValueMap>()) throw Engine::FormatError("A layout has to be an object.");
  const auto element = Engine::FromAny<CanvasElement>(json);
  schema->Context = element.schema_context;
  if (!element.flow_name.empty()) schema->FlowName = element.flow_name + "_" + id;
  if (const CanvasRenderElement* chosen = Choose(element.canvas)) {
    schema->Resources = chosen->resources;
    for (const CanvasNode::Element& top : chosen->content) {
      if (auto node = CanvasNode::Read(top)) schema->Elements.push_back(std::move(node));
    }
  }
  return schema;
}

void SchemaParserService::ParseSchema(const std::string& id, const std::string& schema,
                                      Engine::Callback<void(SchemaRef)> callback,
                                      Engine::Callback<void()> failureCallback) {
  if (auto found = _parsed.find(id); found != _parsed.end()) return callback(found->second);
  struct Outcome {
    SchemaRef Schema;
    std::exception_ptr Failure;
  };
  auto outcome = std::make_shared<Outcome>();
  auto read = [id, schema, outcome] {
    try {
      outcome->Schema = Read(id, schema);
    } catch (const std::exception&) { outcome->Failure = std::current_exception(); }
  };
  auto notify = [=, this] {
    if (outcome->Schema) return callback(_parsed.emplace(id, outcome->Schema).first->second);
    if (auto reporter = ErrorReporter::ErrorReporterPackage::ErrorReporterApi) {
      reporter->ReportException(outcome->Failure, "[CANVAS] SchemaParserService: Invalid JSON schema: " + id);
    }
    failureCallback();
  };
  KestrixServiceFactory::GetService<BackgroundWork>().ScheduleBackgroundWork(read, Engine::Bind(this, notify));
}

}  // namespace Kestrix::Canvas
