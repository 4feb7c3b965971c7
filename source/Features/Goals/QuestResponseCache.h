#pragma once

#include "protocol/quests.h"

namespace Quib {

// The quests that the server has sent so far. A response may contain only the changes.
class QuestResponseCache {
 public:
  const Client::TGetQuestsResponse& CachedQuestServiceResponse() const { return _cachedQuestServiceResponse; }
  std::vector<std::string> GetCachedQuestIdList() const;
  const Client::TQuest* GetQuest(const std::string& uniqueId) const;  // null: no such quest

  void UpdateCachedResponse(const Client::TGetQuestsResponse& newQuestResponse);
  void UpdateQuestStatus(const std::string& uniqueId, Client::TEQuestState newQuestState);
  void ForgetEndedQuests();  // claimed or closed ones; call it once the lists have been updated

 private:
  Client::TGetQuestsResponse _cachedQuestServiceResponse;
};

}  // namespace Quib
