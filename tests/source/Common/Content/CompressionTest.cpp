#include "source/Common/Content/Compression.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "engine/files/Files.h"
#include "tests/support/TestFolder.h"

namespace Quib {

using Engine::Bytes;
using Engine::Files;

TEST(Compression, DataIsRestoredAndInvalidArchivesAreReported) {
  DefaultCompressionManager manager;
  for (const Bytes& bytes : {Bytes(), Bytes{1, 2, 3}, Bytes(100'000, 7)}) {
    EXPECT_EQ(manager.Decompress(manager.Compress(bytes)), bytes);
  }
  std::string word;
  manager.Decompress(manager.Compress({'a', 'b', ' ', 'c'}),
                     [&](std::istream& stream) { return bool(stream >> word); });
  EXPECT_EQ(word, "ab");
  try {
    manager.Decompress(Bytes(30, 'x'));
    ADD_FAILURE();
  } catch (const Engine::FormatError& error) {
    EXPECT_TRUE(std::string_view(error.what()).starts_with("Invalid file: ")) << error.what();
  }
}

TEST(Compression, SubfoldersCanBeKeptOrFlattened) {
  TestFolder folder;
  folder.Write("from/a", "1");
  folder.Write("from/sub/b", "2");
  folder.Write("to/old", "0");
  ZipFileCompressor flat;
  FastZipFileCompressor deep;
  for (const char* name : {"/flat.zip", "/flat.pack", "/flat"}) {  // a zip archive whatever its name
    flat.CompressDirectory(folder.Path + "/from", folder.Path + name);
    const Bytes archive = Files::ReadBytes(folder.Path + name);
    EXPECT_EQ(std::string(archive.begin(), archive.begin() + 4), "PK\x03\x04") << name;
  }
  flat.DecompressToDirectory(folder.Path + "/flat", folder.Path + "/to");
  EXPECT_EQ(Files::ReadText(folder.Path + "/to/b"), "2");
  EXPECT_TRUE(Files::Exists(folder.Path + "/to/old"));
  deep.CompressDirectory(folder.Path + "/from", folder.Path + "/deep.zip");
  deep.DecompressToDirectory(folder.Path + "/deep.zip", folder.Path + "/to");
  EXPECT_EQ(Files::ReadText(folder.Path + "/to/sub/b"), "2");
}

TEST(Compression, BackslashesBecomeSubfoldersInsideTheTarget) {
  TestFolder folder;
  FastZipFileCompressor zip;
  auto unpack = [&](const std::string& name) {
    Engine::PackFiles(folder.Path + "/a.zip", {{"good", {'1'}}, {name, {'2'}}});
    zip.DecompressToDirectory(Files::ReadBytes(folder.Path + "/a.zip"), folder.Path + "/to");
  };
  unpack("skills\\fire\\ball");
  EXPECT_EQ(Files::ReadText(folder.Path + "/to/skills/fire/ball"), "2");
  Files::Delete(folder.Path + "/to");
  EXPECT_THROW(unpack("..\\..\\evil"), Engine::Error);
  EXPECT_THROW(unpack("../evil"), Engine::Error);
  EXPECT_FALSE(Files::Exists(folder.Path + "/to"));
}

}  // namespace Quib
