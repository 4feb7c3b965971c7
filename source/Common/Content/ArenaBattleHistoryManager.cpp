/*
 * Picks the path of the battle history out of the server's version response and keeps it for
 * BattleHistoryCdnPath.
 */
#include "source/Common/Content/ArenaBattleHistoryManager.h"

#include "protocol/content_versions.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

IStaticContentCdnConfig ArenaBattleHistoryManager::GetConfig(
    const Client::TGetGameContentVersionConfigResponse& response) {
  const auto& versions = response.GameContentInfo->GameContentVersion;
  auto path = versions.find(Client::TEGameContentType::BATTLE_HISTORY_CDN_PATH);
  // Without an entry, the path from an earlier response stays.
  if (path != versions.end()) {
    _battleHistoryCdnPath = path->second;
    QuibDebug::Log("BattleHistoryCdnPath = " + _battleHistoryCdnPath);
  }
  // There are no files to match or update.
  return IStaticContentCdnConfig::Empty;
}

}  // namespace Quib
