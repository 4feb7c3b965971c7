#include "sdk/canvas/CanvasPackage.h"

#include "sdk/canvas/SchemaParserService.h"
#include "sdk/canvas/SchemaRenderApi.h"
#include "sdk/core/Packages.h"

namespace Kestrix::Canvas {

static const Packages::Entry<CanvasPackage> _entry(40, "com.kestrix.sdk.canvas", "canvas", "3.1.0");

void CanvasPackage::Init() {
  SchemaParserApi = KestrixServiceFactory::GetService<SchemaParserService>();
  SchemaRenderApi = KestrixServiceFactory::GetService<Canvas::SchemaRenderApi>();
}

}  // namespace Kestrix::Canvas
