#include "source/Common/Assets/LazyContainerWriter.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "framework/Framework.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

TEST(LazyContainerWriter, WritingToAFullDiskIsRetriedLater) {
  struct : ILazyWritableContainer {
    void Serialize(std::string& text) const override { text = "all of it"; }
  } list;
  const TestFolder folder;
  const std::string file = folder.Path + "/list";
  Morvent::AddFramework();
  Engine::Application app;
  app.Start();
  LazyContainerWriter writer(list, file);
  {
    const FullDisk disk;
    writer.Save();
    app.Frames(5);
    const size_t lines = Engine::Log::Lines().size();
    writer.Save();  // requests another write, which must not try the full disk again at once
    app.Frames(100);
    EXPECT_EQ(Engine::Log::Lines().size(), lines);
    EXPECT_FALSE(Engine::Files::Exists(file));
  }
  EXPECT_TRUE(app.FramesUntil([&] { return !writer.IsRunning(); }, 300));
  EXPECT_EQ(Engine::Files::ReadText(file), "all of it");
}

}  // namespace
}  // namespace Quib
