#pragma once

#include "protocol/quests.h"

namespace Quib {

// The player's quests, as the server has told them. Each answer brings only what has changed.
class QuestResponseCache {
 public:
  const Client::TGetQuestsResponse& CachedQuestServiceResponse() const { return _cachedQuestServiceResponse; }
  std::vector<std::string> GetCachedQuestIdList() const;
  const Client::TQuest* GetQuest(const std::string& uniqueId) const;  // null: unknown

  void UpdateCachedResponse(const Client::TGetQuestsResponse& newQuestResponse);
  void UpdateQuestStatus(const std::string& uniqueId, Client::TEQuestState newQuestState);
  void ForgetEndedQuests();  // claimed or closed; whoever shows them has to hear of it first

 private:
  Client::TGetQuestsResponse _cachedQuestServiceResponse;
};

}  // namespace Quib
