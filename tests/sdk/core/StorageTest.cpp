/*
 * Checks where the SDK puts its files and preferences and what it does with paths, names and
 * contents that are out of the ordinary. A mount point confines a module to one folder, a service
 * assigns such folders to modules, and the preferences are written through a mount point on
 * consoles. The tests work in temporary folders or the device's data folder and often compare
 * exact bytes, since files of earlier versions must stay readable.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/MountPoint.h"
#include "tests/support/TestFolder.h"

namespace Kestrix {
namespace {

TEST(MountPointTest, FilesOfAModuleStayInItsFolder) {
  TestFolder folder;
  // "rootless" begins like the mounted folder "root", so a check that merely compared the
  // beginnings of paths would let it through.
  folder.Write("rootless/secret", "no");
  MountPoint root(folder.Path + "/root/");
  root.WriteAllText("a/one.batch", "1\n2\n");
  root.AppendAllText("a/one.batch", "3");
  root.WriteAllBytes("a/two.part", {1, 2, 3});
  root.CreateDirectory("a/b");
  EXPECT_EQ(root.ReadAllLines("a/one.batch"), (std::vector<std::string>{"1", "2", "3"}));
  // Results are relative to the mount point, not to the folder searched, so they can be passed
  // back to its methods.
  EXPECT_EQ(root.GetFiles("a", "*.batch"), std::vector<std::string>{"a/one.batch"});
  EXPECT_EQ(root.GetDirectories("a"), std::vector<std::string>{"a/b"});
  // "1\n2\n3" has 5 bytes and the other file 3; the empty folder adds nothing.
  EXPECT_EQ(root.UsedStorage(), 8);
  for (const char* outside : {"../rootless/secret", "a/../../rootless/secret", "/etc/hostname"}) {
    EXPECT_THROW(root.ReadAllText(outside), Engine::ArgumentError) << outside;
  }

  using namespace std::string_view_literals;
  // The same letter is C3 BC in UTF-8, FC 00 in UTF-16LE and FC in ISO-8859-1. The sv suffix keeps
  // the zero bytes, at which a plain C string would end.
  for (const auto& [encoding, bytes] : {std::pair("", "\xC3\xBC\n"sv),
                                        {"UTF-8", "\xEF\xBB\xBF\xC3\xBC\n"sv},
                                        {"UTF-16LE", "\xFF\xFE\xFC\0\n\0"sv},
                                        {"ISO-8859-1", "\xFC\n"sv}}) {
    root.WriteAllLines("a/text", {"\xC3\xBC"}, encoding);
    EXPECT_EQ(root.ReadAllBytes("a/text"), Engine::Bytes(bytes.begin(), bytes.end())) << encoding;
    // Only this encoding has to be named for reading; the others are UTF-8 or begin with a byte-order mark.
    const std::string namedEncoding = bytes.size() == 2 ? "ISO-8859-1" : "UTF-8";
    EXPECT_EQ(root.ReadAllLines("a/text", namedEncoding), std::vector<std::string>{"\xC3\xBC"}) << encoding;
  }
  root.DeleteFile("a/text");

  // Copying and moving never overwrite a file, and a folder with contents is only deleted if that
  // is requested, as in the last call below.
  EXPECT_THROW(root.Copy("a/two.part", "a/one.batch"), Engine::FileError);
  EXPECT_THROW(root.MoveFile("a/two.part", "a/one.batch"), Engine::FileError);
  EXPECT_THROW(root.DeleteDirectory("a"), Engine::FileError);
  // The first file takes the place of the second, whose former content moves to the third path.
  root.Replace("a/two.part", "a/one.batch", "a/old");
  EXPECT_EQ(root.ReadAllBytes("a/one.batch"), (Engine::Bytes{1, 2, 3}));
  EXPECT_EQ(root.ReadAllText("a/old"), "1\n2\n3");
  EXPECT_FALSE(root.Exists("a/two.part"));
  root.DeleteFile("a/never there");
  root.DeleteDirectory("a", true);
  EXPECT_TRUE(root.GetDirectories().empty());
}

TEST(MountPointTest, EachIdHasAFileOfItsOwn) {
  TestFolder folder;
  MountPoint root(folder.Path + "/root");
  // Ordinary names stay as they are, including spaces and letters beyond ASCII.
  for (const char* plain : {"a", "Spring sale", "5e-7_b.c", "\xC3\x84"}) EXPECT_EQ(MountPoint::NameOf(plain), plain);
  // These ids would leave the folder, create subfolders or be too long for common file systems,
  // which allow 255 bytes. The id with a zero byte needs its explicit length, or it would end
  // after "a".
  std::vector<std::string> ids = {"",
                                  ".",
                                  "..",
                                  "../a",
                                  "a/b",
                                  "a/b/",
                                  "/a",
                                  ".a",
                                  "a.part",
                                  std::string("a\0b", 3),
                                  std::string(300, 'a'),
                                  std::string(300, 'b')};
  // A name that NameOf has produced is itself a possible id and must not lead to the same file
  // again.
  ids.push_back(MountPoint::NameOf(""));
  // All files are written before the first is read, so two ids sharing a name would show up as
  // overwritten content.
  for (const std::string& id : ids) root.WriteAllText("files/" + MountPoint::NameOf(id), id);
  for (const std::string& id : ids) EXPECT_EQ(root.ReadAllText("files/" + MountPoint::NameOf(id)), id);
  EXPECT_EQ(root.GetFiles("files").size(), ids.size());
}

TEST(MountPointServiceTest, AModuleFindsTheFilesOfItsEarlierVersions) {
  Engine::Application app;
  MountPointService service;
  MountPoint& messages = service.GetMountPointForLocalPersistentStorage("x");
  EXPECT_EQ(&messages, &service.GetMountPointForLocalPersistentStorage("x"));
  messages.WriteAllText("file", "");
  // The folder's name is derived from the id and has to stay the same, or files stored earlier
  // would no longer be found.
  EXPECT_TRUE(Engine::Files::Exists(Engine::Device().DataFolder + "/9dd4e461268c8034f5c8564e155c67a6/file"));

  // The mount point for "x" has already been handed out, so a path added now changes nothing, and
  // references to it stay valid.
  service.AddLegacyPathForPersistentStorageIdentifier("x", "too late");
  EXPECT_EQ(&messages, &service.GetMountPointForLocalPersistentStorage("x"));
  // With both paths registered, "./" is used, and the file lands directly in the data folder.
  service.AddLegacyPathForPersistentStorageIdentifier("events", "./");
  service.AddLegacyPathForPersistentStorageIdentifier("events", "second");
  service.GetMountPointForLocalPersistentStorage("events").WriteAllText("1.batch", "");
  EXPECT_TRUE(Engine::Files::Exists(Engine::Device().DataFolder + "/1.batch"));
  EXPECT_THROW(service.AddLegacyPathForPersistentStorageIdentifier("y", "../out"), Engine::ArgumentError);
  EXPECT_THROW(service.GetMountPointForExternalStorage("/nowhere at all"), Engine::FileError);
  Engine::Device().Platform = Engine::Platform::Editor;
  EXPECT_THROW(MountPointService(), Engine::OutOfRangeError);
}

struct PlayerPrefsFileTest : testing::Test {
  static constexpr const char* File = "BrisomiPrefs.v1.json";
  Engine::Application App;
  TestFolder Folder;
  // Initialized from Folder, which therefore has to be declared before it.
  MountPoint Root{Folder.Path};
};

TEST_F(PlayerPrefsFileTest, PreferencesInAFileKeepValuesOfEachType) {
  {
    FileBasedPlayerPrefs prefs(Root);
    prefs.Save();
    // Nothing has been set yet, so Save must not create a file.
    EXPECT_FALSE(Root.Exists(File));
    prefs.SetString("b", "x");
    prefs.SetString("a", "was a text");
    // A key has one value across the types: the number removes the text, and GetString returns its
    // fallback.
    prefs.SetInt("a", 3);
    prefs.SetFloat("c", 0.5f);
    prefs.SetInt("", 1);
    EXPECT_EQ(prefs.GetString("a", "none"), "none");
    // A pause saves pending changes, as the game may not get another chance to do so.
    BrisomiPlayerPrefsServiceBehaviour(prefs).OnApplicationPause(true);
    EXPECT_FALSE(prefs.IsDirty());
  }
  Engine::Bytes bytes = Root.ReadAllBytes(File);
  // The exact format counts: a byte-order mark, then one list per type. "a" appears only among the
  // integers.
  EXPECT_EQ(std::string(bytes.begin(), bytes.end()),
            "\xEF\xBB\xBF"
            R"({"intPrefEntries":[{"key":"a","value":3}],"floatPrefEntries":[{"key":"c","value":0.5}],)"
            R"("stringPrefEntries":[{"key":"b","value":"x"}]})");
  FileBasedPlayerPrefs prefs(Root);
  EXPECT_EQ(prefs.GetInt("a", 0), 3);
  EXPECT_EQ(prefs.GetFloat("c", 0), 0.5f);
  // Loading must not count as a change, or each start would rewrite the file.
  EXPECT_FALSE(prefs.IsDirty());
}

TEST_F(PlayerPrefsFileTest, OnlyConsolesStorePreferencesInAFile) {
  using Factory = BrisomiPlayerPrefsFactory;
  Factory::GetBrisomiPlayerPrefsForRuntimePlatform().SetInt("a", 1);
  EXPECT_TRUE(Engine::Preferences::Plain().Has("a"));
  // The factory looks at the platform on each call, so the next one returns a different store,
  // without "a".
  Engine::Device().Platform = Engine::Platform::Console;
  auto& prefs = Factory::GetBrisomiPlayerPrefsForRuntimePlatform();
  EXPECT_FALSE(prefs.HasKey("a"));
  prefs.SetInt("b", 1);
  EXPECT_TRUE(prefs.IsDirty());
  EXPECT_FALSE(Engine::Preferences::Plain().Has("b"));
  Engine::Device().Platform = Engine::Platform::Editor;
  EXPECT_THROW(Factory::GetBrisomiPlayerPrefsForRuntimePlatform(), Engine::OutOfRangeError);
}

TEST_F(PlayerPrefsFileTest, ADamagedPreferencesFileIsSetAside) {
  // The key "a" appears twice, which marks the file as damaged. The first value wins, and later
  // entries such as "b" are still read.
  Root.WriteAllText(File, R"({"intPrefEntries":[{"key":"a","value":1},{"key":"a","value":2},{"key":"b","value":3}]})");
  FileBasedPlayerPrefs prefs(Root);
  EXPECT_EQ(prefs.GetInt("a", 0), 1);
  EXPECT_EQ(prefs.GetInt("b", 0), 3);
  EXPECT_FALSE(Root.Exists(File));
  // The damaged file isn't deleted but kept under a longer name that ends in ".corrupted".
  EXPECT_EQ(Root.GetFiles("", std::string(File) + ".*.corrupted").size(), 1u);
}

}  // namespace
}  // namespace Kestrix
