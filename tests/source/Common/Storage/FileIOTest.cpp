#include "source/Common/Storage/FileIO.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "source/Common/Storage/PlatformDefaults.h"
#include "tests/support/TestFolder.h"

namespace Quib {

struct FileIOTest : testing::Test {
  TestFolder Folder;
  Engine::Application App{{.Data = Folder.Path}};
  template <class T>
  T End(Engine::Operation<T> operation) {
    EXPECT_TRUE(App.FramesUntil([&] { return operation.IsDone(); }));
    return operation.Result();
  }
};

TEST_F(FileIOTest, ShippedFilesAreReadInTheBackground) {
  std::string shipped = Engine::Device().ShippedFolder = Folder.Path + "/shipped";
  Folder.Write("shipped/text", "\xEF\xBB\xBFhi");
  Folder.Write("shipped/empty", "");
  Folder.Write("outside", "x");
  EXPECT_EQ(FileIO::TextOf(End(FileIO::LoadFromStreamingAssets(shipped + "/text"))), "hi");
  EXPECT_TRUE(End(FileIO::FileExistsInStreamingAssets(shipped + "/text")));
  for (const char* name : {"/empty", "/missing", "/../outside"}) {
    EXPECT_TRUE(End(FileIO::LoadFromStreamingAssets(shipped + name)).empty()) << name;
    EXPECT_FALSE(End(FileIO::FileExistsInStreamingAssets(shipped + name))) << name;
  }
}

TEST_F(FileIOTest, OtherFilesCanBeReadAndMissingOnesFailAtOnce) {
  std::string file = Folder.Path + "/new/file";
  EXPECT_THROW(FileIO::Load(file), Engine::FileError);
  EXPECT_FALSE(End(FileIO::FileExists(file)));
  FileIO::WriteAllTextWithDirectory(file, "text");
  EXPECT_TRUE(End(FileIO::FileExists(file)));
  EXPECT_EQ(FileIO::TextOf(End(FileIO::Load(file))), "text");
  FileIO::WriteAllTextWithDirectory(file + "/below", "lost, but no failure of the caller");
}

TEST_F(FileIOTest, CopyingNeverOverwritesAFile) {
  DefaultFile files;
  std::string a = Folder.Path + "/a", b = Folder.Path + "/b";
  files.WriteAllText(a, "ü", TextEncoding::Utf8WithMark);
  EXPECT_EQ(files.ReadAllBytes(a).size(), 5u);
  EXPECT_EQ(files.ReadAllText(a), "ü");
  files.Copy(a, b);
  EXPECT_THROW(files.Copy(a, b), Engine::FileError);
  files.Delete(b);
  files.Delete(b);
  EXPECT_FALSE(files.Exists(b));
}

}  // namespace Quib
