/*
 * Runs the record of available bundles against a temporary data folder: adding, checking, removing
 * and reloading entries, and the text list that keeps them between runs. The tests put files or
 * list lines in place, open a file system, and compare its answers and the list's text. Some
 * changes reach the list at once and others after a few frames, so the number of frames run is
 * part of what is tested.
 */
#include "source/Common/Assets/AssetFileSystem.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/Application.h"
#include "engine/device/Device.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "framework/Framework.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

using Engine::Files;

// The order of the members matters: App is constructed with the folder's path, and Data reads the
// device's folder after that. On destruction App goes before the folder it uses.
struct AssetFileSystemTest : testing::Test {
  TestFolder Folder;
  Engine::Application App{{.Data = Folder.Path}};
  const std::string Data = Engine::Device().DataFolder;
  const std::string List = Data + "/availableAssets.data";

  AssetFileSystemTest() {
    Morvent::AddFramework();
    App.Start();
    Engine::Device().ShippedFolder = Folder.Path + "/shipped";
    // With version 1 stored here, opening would delete the bundles folder, as
    // FilesOfAnOldLayoutAreRemovedOnce shows.
    PlayerPrefsPersistenceService::SetInt(EPersistentDataKey::AssetFileSystemVersion, 2);
  }
  Engine::Owned<AssetFileSystem> Open() {
    auto files = Engine::MakeOwned<AssetFileSystem>();
    EXPECT_TRUE(App.FramesUntil([&] { return files->IsInitialized(); }));
    return files;
  }
  // Puts the file where a finished download would be and returns a matching entry, but leaves it
  // to the test to register it with AddFile.
  BundleEntryRef Download(const std::string& name, const std::string& content) {
    Files::Write(Data + "/AssetBundles/" + name, content);
    return std::make_shared<BundleEntry>(name, Engine::Crc32(Engine::Bytes(content.begin(), content.end())), 7, "h");
  }
  std::string ListText() const { return Files::Exists(List) ? Files::ReadText(List) : ""; }
};

TEST_F(AssetFileSystemTest, DownloadsAreRemembered) {
  auto files = Open();
  BundleEntryRef one = Download("ui/one", "123456789");
  // The standard check value of CRC-32 for "123456789". In the list below it is decimal,
  // 3421780262, which wouldn't fit a signed 32-bit number.
  EXPECT_EQ(one->IntegrityCheck, 0xCBF43926);
  EXPECT_TRUE(files->CheckBundleIntegrity(*one));
  EXPECT_TRUE(files->AddFile(one, false));
  // Adding the same entry again reports no change, and an entry without a file is refused.
  EXPECT_FALSE(files->AddFile(one, false));
  EXPECT_FALSE(files->AddFile(std::make_shared<BundleEntry>("none", 1, 2, ""), true));
  EXPECT_EQ(files->ResolveBundlePath("ui/one"), Data + "/AssetBundles/ui/one");
  EXPECT_EQ(ListText(), "ui/one|3421780262|7|h\n");

  // Acts as a restart: the new object knows what it reads from the list. The old one is destroyed
  // after the new one is open.
  files = Open();
  BundleEntryRef recorded;
  ASSERT_TRUE(files->HasIntegrityChecks("ui/one"));
  EXPECT_FALSE(files->CheckBundleIntegrity("ui/one", recorded));  // the file's path isn't known before the first update
  EXPECT_EQ(*recorded, *one);
  files->AddFile(one, true);
  EXPECT_TRUE(files->CheckBundleIntegrity("ui/one", recorded));
  // The length stays the same, so the changed last byte shows up in the checksum alone.
  Files::Write(one->DownloadPath(), "12345678x");
  EXPECT_FALSE(files->CheckBundleIntegrity("ui/one", recorded));

  files->RemoveBundlePathForReDownloadFile("ui/one");
  EXPECT_FALSE(Files::Exists(one->DownloadPath()));
  EXPECT_FALSE(files->HasIntegrityChecks("ui/one"));
  // A removal reaches the list after some frames, unlike the line added above, which was there at
  // once.
  App.Frames(3);
  EXPECT_EQ(ListText(), "");
}

TEST_F(AssetFileSystemTest, OldFormatsOfTheListCanBeRead) {
  // Lines with one to three fields are accepted, and what they lack becomes 0 or empty:
  // "three|6|x" gives 6, 0 and no hash. Lines with a bad number, a name that leaves the folder or
  // no name are skipped. Of two lines for one name the later one counts.
  Files::Write(List,
               "name\nwith|5\nthree|6|x\nfour|7|8|h\nbad|x|8|h\nbad|7|x|h\nbad|-1\n../leaving|1|2|h\n\n"
               "twice|1|1|a\ntwice|2|2|b\ncut o");
  auto files = Open();
  std::string read;
  for (const char* name : {"name", "with", "three", "four", "bad", "../leaving", "", "twice"}) {
    auto found = files->TryGetFileIntegrityFromMap(name);
    read += found ? std::to_string(found->IntegrityCheck) + "," + std::to_string(found->CRC) + "," + found->Hash + " "
                  : "- ";
  }
  EXPECT_EQ(read, "0,0, 5,0, 6,0, 7,8,h - - - 2,2,b ");
  files->AddFile(Download("new", "x"), false);  // the new line must not continue the one that was cut off
  App.Frames(3);
  // The list has been rewritten with four fields per line, and the old entries kept their order.
  EXPECT_TRUE(ListText().starts_with("name|0|0|\nwith|5|0|\n")) << ListText();
  EXPECT_NE(ListText().find("\nnew|"), std::string::npos) << ListText();
}

TEST_F(AssetFileSystemTest, ManyChangesOfTheListCauseOneWrite) {
  auto files = Open();
  files->AddFile(Download("one", "1"), false);
  // A marker that shows when the list is really written again.
  Files::Write(List, "untouched");
  files->SaveAssetFileSystem();
  files->SaveAssetFileSystem();
  App.Frame();
  EXPECT_EQ(ListText(), "untouched");
  // Too late for the current write, whose text is already complete.
  files->AddFile(Download("two", "2"), false);
  App.Frame();
  // The line for "two" isn't appended at once while a write is under way; it follows after that
  // write.
  EXPECT_EQ(ListText(), "untouched");
  App.Frame();
  EXPECT_TRUE(ListText().starts_with("one|")) << ListText();
  EXPECT_NE(ListText().find("\ntwo|"), std::string::npos) << ListText();
  Files::Write(List, "untouched");
  files->SaveAssetFileSystem();
  // Stopping drops the pending write and forgets the records, so the marker survives.
  files->Stop();
  App.Frames(3);
  EXPECT_EQ(ListText(), "untouched");
  EXPECT_FALSE(files->HasIntegrityChecks("one"));
}

TEST_F(AssetFileSystemTest, FilesOfAnOldLayoutAreRemovedOnce) {
  PlayerPrefsPersistenceService::SetInt(EPersistentDataKey::AssetFileSystemVersion, 1);
  Download("old", "1");
  Files::Write(List, "old|1|1|");
  EXPECT_FALSE(Open()->HasIntegrityChecks("old"));
  EXPECT_FALSE(Files::Exists(Data + "/AssetBundles"));
  // The first opening has stored the new version, so the second one leaves the folder alone.
  Download("new", "1");
  Open();
  EXPECT_TRUE(Files::Exists(Data + "/AssetBundles/new"));
}

TEST_F(AssetFileSystemTest, ShippedBundlesAreKnown) {
  // The damaged list of skills must not keep the others from being read. The first check value
  // needs an unsigned 32-bit number, and the second list lacks a hash, which is allowed.
  Folder.Write("shipped/streamingAssets.json",
               R"({"List":[{"BundleName":"a","IntegrityCheck":4000000000,"CRC":2,"Hash":"h"}]})");
  Folder.Write("shipped/skills/streamingAssets.json", "damaged");
  Folder.Write("shipped/ftue/streamingAssets.json", R"({"List":[{"BundleName":"b","IntegrityCheck":1,"CRC":2}]})");
  auto files = Open();
  BundleEntryRef recorded;
  for (const char* name : {"a", "b"}) {
    files->AddToAvailableFile(std::make_shared<BundleEntry>(name, 1, 2, "h"));
    EXPECT_TRUE(files->CheckBundleIntegrity(name, recorded)) << name;  // though there is no such file
  }
}

TEST_F(AssetFileSystemTest, TheServerCannotNameFilesOutsideTheBundlesFolder) {
  auto files = Open();
  Files::Write(Data + "/secret", "1");
  // The first three lead out of the folder: "a/../../secret" ends at the file written above. An
  // empty name and "." mean the folder itself, while "|" and a line break would split a line of
  // the list.
  for (const char* name : {"../secret", "/etc/passwd", "a/../../secret", "", ".", "a|b", "a\nb"}) {
    // The checksum fits the file's content, so a refusal of "../secret" comes from its name and
    // not from a mismatch.
    auto entry = std::make_shared<BundleEntry>(name, Engine::Crc32({'1'}), 1, "");
    EXPECT_FALSE(entry->HasSafeName()) << name;
    EXPECT_FALSE(files->AddFile(entry, true)) << name;
  }
  EXPECT_THROW(files->RemoveBundlePathForReDownloadFile("../secret"), Engine::ArgumentError);
  EXPECT_TRUE(Files::Exists(Data + "/secret"));
}

TEST_F(AssetFileSystemTest, AFullDiskIsReportedToThePlayer) {
  auto files = Open();
  std::vector<ErrorNotificationMessage> errors;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      [&](const ErrorNotificationMessage& message) { errors.push_back(message); });
  // Writes to this Linux device fail with "no space left". The link is made after opening, so the
  // append in AddFile is what meets it.
  std::filesystem::create_symlink("/dev/full", List);
  files->AddFile(Download("one", "1"), false);
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_EQ(errors[0].Behaviour, EErrorBehaviour::StorageError);
  EXPECT_EQ(errors[0].Code, -1);
}

TEST(BundleEntry, BuildLabelsDetermineStatusAndPriority) {
  using Labels = std::vector<std::string>;
  auto text = [](bool isMain, const Labels& labels) {
    return BundleEntry("a", isMain, BundleEntry::Types::AssetBundles, labels, 5, 1, 2, "h").ToDebugString();
  };
  // A main bundle is initial content whatever its labels say, so "Low" has no effect.
  EXPECT_EQ(text(true, {"Low"}), "AssetBundles|a|InitialContent|MainBundle|1|2|h");
  EXPECT_EQ(text(false, {}), "AssetBundles|a|OptionalContent|Medium|1|2|h");
  // The strongest label wins, not the first or last: VeryHigh beats the later Low, and
  // InitialContent beats the earlier MandatoryContent.
  EXPECT_EQ(text(false, {"high", "VeryHigh", "Low", "MandatoryContent", "InitialContent"}),
            "AssetBundles|a|InitialContent|VeryHigh|1|2|h");
}

}  // namespace
}  // namespace Quib
