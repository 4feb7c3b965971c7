#pragma once

#include <map>

#include "sdk/canvas/CanvasPackage.h"

namespace Kestrix::Canvas {

// Parses layouts on a worker thread and caches each by its id.
class SchemaParserService : public Engine::Object, public ISchemaParserApi {
 public:
  void ParseSchema(const std::string& id, const std::string& schema, Engine::Callback<void(SchemaRef)> callback,
                   Engine::Callback<void()> failureCallback) override;

 private:
  std::map<std::string, SchemaRef> _parsed;
};

}  // namespace Kestrix::Canvas
