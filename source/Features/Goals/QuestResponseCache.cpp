#include "source/Features/Goals/QuestResponseCache.h"

namespace Quib {

using namespace Client;
using Quests = std::vector<TQuest>;

static constexpr Field<Quests> TGetQuestsResponse::* _lists[] = {
    &TGetQuestsResponse::DailyQuests, &TGetQuestsResponse::RegularSideQuests, &TGetQuestsResponse::EventQuests,
    &TGetQuestsResponse::EventQuestsHeaders};

template <class Records>
static auto* Find(Records& records, const std::string& id) {
  auto found = std::ranges::find_if(records, [&](const auto& record) { return record.Id == id; });
  return found == records.end() ? nullptr : &*found;
}

// ---- Reading

std::vector<std::string> QuestResponseCache::GetCachedQuestIdList() const {
  std::vector<std::string> ids;
  const auto add = [&](const TQuest& quest) {
    if (!quest.Id.empty()) ids.push_back(quest.Id);
  };
  add(_cachedQuestServiceResponse.DailyQuestsHeader);
  for (auto list : _lists) std::ranges::for_each(_cachedQuestServiceResponse.*list, add);
  return ids;
}

template <class Response>
static auto FindQuest(Response& response, const std::string& id) -> decltype(&*response.DailyQuestsHeader) {
  if (id.empty()) return nullptr;
  if (response.DailyQuestsHeader->Id == id) return &*response.DailyQuestsHeader;
  for (auto list : _lists) {
    if (auto* quest = Find(response.*list, id)) return quest;
  }
  return nullptr;
}

const TQuest* QuestResponseCache::GetQuest(const std::string& uniqueId) const {
  return FindQuest(_cachedQuestServiceResponse, uniqueId);
}

// ---- Updating

// A quest's Config never changes, so only its progress is updated.
static void Merge(TQuest& known, const TQuest& newer) {
  if (!known.Config.IsSet()) known.Config = newer.Config;
  if (newer.Progress.IsSet()) known.Progress = newer.Progress;
}

void QuestResponseCache::UpdateCachedResponse(const TGetQuestsResponse& newer) {
  TGetQuestsResponse& known = _cachedQuestServiceResponse;
  if (newer.DailyQuestsHeader.IsSet()) {
    if (known.DailyQuestsHeader->Id == newer.DailyQuestsHeader->Id) {
      Merge(*known.DailyQuestsHeader, newer.DailyQuestsHeader);
    } else {
      known.DailyQuestsHeader = newer.DailyQuestsHeader;
    }
  }
  for (auto list : _lists) {
    for (const TQuest& quest : newer.*list) {
      if (TQuest* same = Find(known.*list, quest.Id)) {
        Merge(*same, quest);
      } else {
        (known.*list).push_back(quest);
      }
    }
  }
  for (const TQuestLiveOpsEvent& event : newer.EventQuestsEvents) {
    if (TQuestLiveOpsEvent* same = Find(known.EventQuestsEvents, event.Id)) {
      *same = event;
    } else {
      known.EventQuestsEvents.push_back(event);
    }
  }
  std::erase_if(known.EventQuestsEvents, [&](const TQuestLiveOpsEvent& event) { return event.EndDate <= newer.Now; });
}

void QuestResponseCache::UpdateQuestStatus(const std::string& uniqueId, TEQuestState newQuestState) {
  if (TQuest* quest = FindQuest(_cachedQuestServiceResponse, uniqueId)) quest->Progress->State = newQuestState;
}

void QuestResponseCache::ForgetEndedQuests() {
  for (auto list : _lists) {
    std::erase_if(_cachedQuestServiceResponse.*list, [](const TQuest& quest) {
      return quest.Progress->State == TEQuestState::UNAVAILABLE || quest.Progress->State == TEQuestState::COMPLETED;
    });
  }
}

}  // namespace Quib
