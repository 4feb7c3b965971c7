/*
 * Checks how versioned archives of texts reach the device, from the folder shipped with the game
 * or from a server, and what remains after failures and restarts. The fixture lays out shipped
 * files and server pages, then drives a manager through its asynchronous calls, running frames
 * until the matching event arrives. A manager has to be initialized before its version is compared
 * or updated. A second manager made with the same paths plays the part of a restarted game,
 * because what the two share is on disk.
 */
#include "source/Common/Content/BaseStaticContentManager.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"
#include "framework/Framework.h"
#include "tests/support/ContentDevice.h"

namespace Quib {

namespace {

// The smallest concrete manager. GetConfig can stay empty because the tests pass address and
// version straight to MatchVersion and UpdateFiles.
struct Texts : BaseStaticContentManager {
  using BaseStaticContentManager::BaseStaticContentManager;
  bool IsEssentialManager() const override { return false; }
  IStaticContentCdnConfig GetConfig(const Client::TGetGameContentVersionConfigResponse&) override { return {}; }
};

// PackFiles writes to a path, so the archive goes through a folder of its own before it is read
// back as bytes.
Engine::Bytes Archive(const std::string& content, const std::string& name = "data/en.csv") {
  TestFolder folder;
  Engine::PackFiles(folder.Path + "/archive", {{name, Engine::Bytes(content.begin(), content.end())}});
  return Engine::Files::ReadBytes(folder.Path + "/archive");
}
std::string Text(const Engine::Bytes& bytes) { return {bytes.begin(), bytes.end()}; }

// A content server with one archive of texts, and a device that stores it.
struct StaticContentTest : testing::Test {
  TestFolder Folder;
  LoopbackServer Host;
  // Has to stay below Folder: members are initialized in the order of their declaration, and this
  // one needs the folder's path.
  Engine::Application App{{.Data = Folder.Path}};
  BaseStaticContentManagerCtorData Data;

  StaticContentTest() {
    Morvent::AddFramework();
    App.Start();
    Engine::Device().ShippedFolder = Folder.Path + "/shipped";
    // Sends requests for the content address to the local server, so the tests can use https
    // addresses without a network.
    Engine::WebRequest::Route("https://cdn/", Host.Address() + "/");
    std::string installed = Engine::Device().DataFolder + "/Texts/";
    // The version file lies beside the content folder and not inside it, so one can be lost
    // without the other.
    Data = {"en.version", Folder.Path + "/shipped/Texts/", installed,
            "en.tgz",     Folder.Path + "/shipped/Texts/", installed + "Content/"};
  }
  void Ship(const std::string& version, const std::string& content) {
    Folder.Write("shipped/Texts/en.version", version);
    Folder.Write("shipped/Texts/en.tgz", Text(Archive(content)));
  }
  void Publish(const std::string& version, const std::string& content) {
    Host.Serve("/texts/" + version + "/en.tgz", {.Body = Text(Archive(content))});
  }
  // A missing file and an empty one both give an empty text.
  std::string Installed() const {
    std::string path = Data.PersistentContentInflateFolder + "data/en.csv";
    return Engine::Files::Exists(path) ? Engine::Files::ReadText(path) : "";
  }
  // Runs the call and returns what the event reported. The listener is added first, so an event
  // raised during the call itself is not missed.
  template <class Call, class Event>
  auto Wait(Event& event, Call call) {
    using Args = std::remove_cvref_t<typename LastArgument<Event>::Type>;
    std::vector<Args> ends;
    typename Event::Listener listener = [&](IStaticContentManager&, const Args& args) { ends.push_back(args); };
    event.Add(listener);
    call();
    EXPECT_TRUE(App.FramesUntil([&] { return !ends.empty(); }));
    // A few more frames give a wrongly repeated event time to show up; exactly one is expected.
    App.Frames(3);
    // The listener refers to local variables and must not outlive this method.
    event.Remove(listener);
    EXPECT_EQ(ends.size(), 1u);
    return ends.empty() ? Args() : ends[0];
  }
  bool Initialize(Texts& texts) {
    return Wait(texts.InitializationFinished, [&] { texts.Initialize(); }).Success;
  }
  bool Matches(Texts& texts, const std::string& version) {
    auto end = Wait(texts.MatchVersionFinished, [&] { texts.MatchVersion({"https://cdn/texts/", version}); });
    EXPECT_TRUE(end.Success);
    EXPECT_EQ(texts.IsUpToDate(), end.MatchesVersion);
    return end.MatchesVersion;
  }
  bool Update(Texts& texts, const std::string& version) {
    auto end = Wait(texts.UpdateFilesFinished, [&] { texts.UpdateFiles({"https://cdn/texts/", version}); });
    // This holds after a failed update too: the manager then settles for the content it already
    // has.
    EXPECT_TRUE(texts.IsUpToDate());
    return end.Success;
  }

 private:
  // Finds the argument type of an event. The general form has no body, so anything but an
  // Engine::Event with two parameters fails to compile.
  template <class Event>
  struct LastArgument;
  template <class Sender, class Args>
  struct LastArgument<Engine::Event<Sender, Args>> {
    using Type = Args;
  };
};

TEST_F(StaticContentTest, ShippedContentIsInstalledBeforeTheServers) {
  // The line break at the end is not part of the version, which has to match a plain 1 below.
  Ship("1\r\n", "shipped");
  Publish("2", "new");
  Texts texts(Data);
  texts.Initialize();  // if it is called twice, only the first call counts
  EXPECT_TRUE(Initialize(texts));
  EXPECT_TRUE(texts.IsInitialized());
  EXPECT_EQ(Installed(), "shipped");
  EXPECT_TRUE(Matches(texts, "1"));
  EXPECT_FALSE(Matches(texts, "2"));
  EXPECT_TRUE(Update(texts, "2"));
  EXPECT_EQ(Installed(), "new");
  EXPECT_TRUE(Matches(texts, "2"));
  // Installing the shipped content and comparing versions ask nothing of the server; the one
  // request is the update.
  EXPECT_EQ(Host.Count(), 1);

  Texts restarted(Data);
  EXPECT_TRUE(Initialize(restarted));
  EXPECT_TRUE(Matches(restarted, "2"));
  EXPECT_EQ(Installed(), "new");
  EXPECT_TRUE(Matches(restarted, "1"));  // the shipped version is the right one again: nothing has to be downloaded
  EXPECT_EQ(Installed(), "shipped");
  EXPECT_EQ(Host.Count(), 1);
}

TEST_F(StaticContentTest, LostFilesAreInstalledAgain) {
  Ship("1", "shipped");
  Texts texts(Data);
  EXPECT_TRUE(Initialize(texts));
  // The file still exists but is cut short, so looking for its presence is not enough: the restart
  // has to notice the changed content.
  Engine::Files::Write(Data.PersistentContentInflateFolder + "data/en.csv", "ship");
  Texts restarted(Data);
  EXPECT_TRUE(Initialize(restarted));
  EXPECT_EQ(Installed(), "shipped");
}

TEST_F(StaticContentTest, AFailedUpdateKeepsTheContentAndCanBeRepeated) {
  Ship("1", "old");
  Texts texts(Data);
  Initialize(texts);
  std::string whole = Text(Archive(std::string(5000, 'x')));
  using Fault = LoopbackServer::Fault;
  struct Case {
    const char* Name;
    LoopbackServer::Page Page;
    // How many requests one update makes before it gives up: 3 when the transfer fails, 4 when an
    // answer arrives in full but is no usable archive.
    int32_t Requests;
  };
  for (const Case& fault : std::vector<Case>{
           {"missing", {.Body = "none", .Status = 404}, 3},
           {"silent", {.Body = whole, .Then = Fault::Stalls, .Sent = 20}, 3},
           {"hanging up", {.Body = whole, .Then = Fault::Closes, .Sent = 20}, 3},
           {"empty", {}, 4},
           {"wrong bytes", {.Body = "<html>Please log in</html>"}, 4},
           {"cut off", {.Body = whole.substr(0, whole.size() / 2)}, 4},
           {"leaving its folder", {.Body = Text(Archive("evil", "../../evil"))}, 4},
       }) {
    SCOPED_TRACE(fault.Name);
    Host.Serve("/texts/2/en.tgz", fault.Page);
    BePatientWith(fault.Page);
    // The server counts on through all cases, so only the difference belongs to this one.
    int32_t before = Host.Count();
    EXPECT_FALSE(Update(texts, "2"));
    EXPECT_EQ(Host.Count() - before, fault.Requests);
    EXPECT_EQ(Installed(), "old");
    EXPECT_TRUE(Matches(texts, "1"));
  }
  // Two levels up from Texts/Content is the data folder, which is where the entry ../../evil would
  // have landed.
  EXPECT_FALSE(Engine::Files::Exists(Engine::Device().DataFolder + "/evil"));
  Publish("3", "new");
  EXPECT_TRUE(Update(texts, "3"));
  EXPECT_EQ(Installed(), "new");
}

// The new files are there, but the checksum that confirms them is still being written.
TEST_F(StaticContentTest, ARestartDoesNotDisturbARunningInstallation) {
  Ship("1", "shipped");
  // The content is this large so that the installation is still busy when its file appears.
  Host.Serve("/texts/2/en.tgz", {.Body = Text(Archive(std::string(30'000'000, 'x'), "data/new.csv"))});
  const std::string installed = Data.PersistentContentInflateFolder + "data/new.csv";
  Texts texts(Data);
  Initialize(texts);
  auto update = Wait(texts.UpdateFilesFinished, [&] {
    texts.UpdateFiles({"https://cdn/texts/", "2"});
    // Runs frames inside the call, until the new file exists. Wait is already listening, so an
    // update that ends meanwhile is still recorded.
    EXPECT_TRUE(App.FramesUntil([&] { return Engine::Files::Exists(installed); }));
    texts.Initialize();
  });
  EXPECT_TRUE(update.Success);
  EXPECT_TRUE(Matches(texts, "2"));
  EXPECT_TRUE(Engine::Files::Exists(installed));
}

TEST_F(StaticContentTest, ADamagedShippedArchiveStopsTheStart) {
  Folder.Write("shipped/Texts/en.version", "1");
  Folder.Write("shipped/Texts/en.tgz", "damaged");
  Texts texts(Data);
  EXPECT_FALSE(Initialize(texts));
  EXPECT_FALSE(texts.IsInitialized());
  // A failed installation must leave no version behind, or the next start would take the content
  // for installed.
  EXPECT_FALSE(Engine::Files::Exists(Data.PersistentVersionFolder));
}

TEST_F(StaticContentTest, AfterAKillTheContentIsComplete) {
  Ship("1", "shipped");
  Texts texts(Data);
  Initialize(texts);
  // The game was killed after the content was installed, but before its version was written.
  Engine::Files::Write(Data.PersistentVersionFilePath(), "");
  Texts restarted(Data);
  EXPECT_TRUE(Initialize(restarted));
  EXPECT_EQ(Installed(), "shipped");
  // The restart has restored version 1 along with the content, so 2 still counts as different.
  EXPECT_FALSE(Matches(restarted, "2"));

  Engine::Files::Delete(Data.PersistentContentInflateFolder);  // a version without content
  Texts again(Data);
  EXPECT_TRUE(Initialize(again));
  EXPECT_EQ(Installed(), "shipped");
}

TEST_F(StaticContentTest, AddressesAreJoinedWithOneSlash) {
  EXPECT_EQ(BaseStaticContentManager::BuildUri({"https://cdn/a/", "1", "x.tgz"}), "https://cdn/a/1/x.tgz");
  // The slash may be missing from the address or lead the version; either way one remains. The
  // space in the version is escaped as %20.
  EXPECT_EQ(BaseStaticContentManager::BuildUri({"https://cdn/a", "/1 b", "x"}), "https://cdn/a/1%20b/x");
}

}  // namespace
}  // namespace Quib
