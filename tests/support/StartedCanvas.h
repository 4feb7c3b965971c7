#pragma once

#include <filesystem>

#include "app/samples/game/Hands.h"
#include "sdk/canvas/CanvasPackage.h"
#include "sdk/core/CorePackage.h"
#include "tests/support/Layouts.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix {

// Shows layouts, which the test can tap. The video player looks the same as in the game.
struct StartedCanvas : StartedSdk, Hands {
  void Start() {
    const std::string kestrix = "Assets/BuiltIn/Kestrix/";
    using std::filesystem::copy_options;
    std::filesystem::copy(kestrix, Server.Folder.Path + "/" + kestrix,
                          copy_options::recursive | copy_options::skip_existing);  // keeps the publisher's settings
    StartedSdk::Start();
    Engine::SceneObject::Create("Events").Add<Engine::EventSystem>();
    CorePackage::CoreApi->OnDeepLinkRequested().Add([this](const std::string& link) { Received += link + " "; });
    CorePackage::CoreApi->SetReadyForDeepLinks();
    Canvas().OnCanvasOpen().Add([this](const std::string& id) { Received += "open:" + id + " "; });
    Canvas().OnCanvasClosed().Add([this](const std::vector<std::string>& ids, Canvas::CanvasCloseReason reason) {
      Received += Engine::EnumName(reason) + ":";
      for (const std::string& id : ids) Received += id + " ";
    });
  }
  static Canvas::ISchemaRenderApi& Canvas() { return *Canvas::CanvasPackage::SchemaRenderApi; }

  // Returns all responses: "drawn", "unreadable" or "undrawable".
  std::string Show(const std::string& layout, const std::string& id = "a") {
    auto responses = std::make_shared<std::string>();
    Canvas::CanvasPackage::SchemaParserApi->ParseSchema(
        id, layout,
        [responses](const Canvas::SchemaRef& schema) {
          Canvas().Render(schema, [responses] { *responses += "drawn"; }, [responses] { *responses += "undrawable"; });
        },
        [responses] { *responses += "unreadable"; });
    EXPECT_TRUE(App->FramesUntil([&] { return !responses->empty(); }));
    Settle();
    return *responses;
  }
  void Settle() {
    EXPECT_TRUE(App->FramesUntil([] { return Engine::PendingWork::Count() == 0; }));
    App->Frames(3);
  }
  std::string Take() { return std::exchange(Received, ""); }

  std::string Received;  // opened links, and the opening and closing of layouts
};

}  // namespace Kestrix
