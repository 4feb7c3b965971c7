#pragma once

#include "app/samples/loopback/LoopbackServer.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "protocol/content_versions.h"
#include "source/Common/Assets/BundleEntry.h"

namespace Quib {

inline std::string Packed(const std::string& text) {
  Engine::Bytes packed = Engine::Gzip({text.begin(), text.end()});
  return {packed.begin(), packed.end()};
}

// The server's response that gives all content this version and the address https://cdn.
inline Client::TGetGameContentVersionConfigResponse Versions(const std::string& version) {
  Client::TGetGameContentVersionConfigResponse response;
  response.GameContentInfo->CdnPath = "cdn";
  auto& versions = response.GameContentInfo->GameContentVersion;
  for (auto type : Engine::EnumValues<Client::TEGameContentType>()) versions[type] = version;
  return response;
}

// A content host that keeps every published version.
struct ContentHost : LoopbackServer {
  using Types = BundleEntry::Types;
  using LoopbackServer::LoopbackServer;

  void PublishTexts(const std::string& version) { PublishTexts(version, "texts " + version); }
  void PublishTexts(const std::string& version, const std::string& texts) {  // one "key|text" per line
    for (std::string name : {"en_US", "en_US_liveops"}) {
      Serve("/localization/" + version + "/" + name + ".tgz", Page{Archive("data/" + name + ".csv", texts)});
    }
  }
  void PublishList(Types type, const std::string& version, const std::string& list) {
    Serve(ListPath(type, version), Page{type == Types::AssetBundles ? Packed(list) : list});
  }

  static std::string BundleFolder(Types type, const std::string& version) {
    std::string folder = type == Types::SkillsBundles ? "skills" : type == Types::StatsBundles ? "stats" : "ftue";
    return type == Types::AssetBundles ? "/bundles/" + version + "/android/"
                                       : "/static-content/" + version + "/android/" + folder + "/";
  }
  static std::string ListPath(Types type, const std::string& version) {
    std::string name = type == Types::SkillsBundles  ? "character_skills/character_skills.data"
                       : type == Types::StatsBundles ? "character_stats/character_stats.data"
                       : type == Types::FtueBundles  ? "tutorial/tutorial.data"
                                                     : "bundles/bundles.data.gz";
    return BundleFolder(type, version) + "game_content/" + name;
  }
  static constexpr Types AllTypes[] = {Types::AssetBundles, Types::SkillsBundles, Types::StatsBundles,
                                       Types::FtueBundles};

  static std::string Archive(const std::string& file, const std::string& text) {
    const std::string folder = Engine::MakeTemporaryFolder(), path = folder + "/archive.tgz";
    Engine::PackFiles(path, {{file, {text.begin(), text.end()}}});
    Engine::Bytes archive = Engine::Files::ReadBytes(path);
    Engine::Files::Delete(folder);
    return {archive.begin(), archive.end()};
  }
};

}  // namespace Quib
