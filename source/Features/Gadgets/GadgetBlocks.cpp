// Characters that fight or defend somewhere must keep their gadgets. The screens prevent a change; the server would
// refuse it.

#include <set>

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Gadgets/GadgetChange.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

using Client::TBlockedState;
using Client::TEBlockedReason;

static auto Find(std::vector<TBlockedState>& states, TEBlockedReason reason, const std::string& context) {
  return std::ranges::find_if(
      states, [&](const TBlockedState& state) { return state.BlockedReason == reason && state.Context == context; });
}

void GadgetService::BlockToons(const Ids& characterIds, TEBlockedReason reason, const std::string& context) {
  for (const std::string& id : characterIds) {
    std::vector<TBlockedState>& states = _blockedCharacters[id];
    if (Find(states, reason, context) != states.end()) continue;
    TBlockedState& state = states.emplace_back();
    state.BlockedReason = reason;
    if (!context.empty()) state.Context = context;
  }
}

void GadgetService::UnblockToons(const Ids& characterIds, TEBlockedReason reason, const std::string& context) {
  for (const std::string& id : characterIds) {
    const auto blocked = _blockedCharacters.find(id);
    if (blocked == _blockedCharacters.end()) continue;
    const auto state = Find(blocked->second, reason, context);
    if (state != blocked->second.end()) blocked->second.erase(state);
    if (blocked->second.empty()) _blockedCharacters.erase(blocked);
  }
}
void GadgetService::UnblockAllToons(TEBlockedReason reason, const std::string& context) {
  Ids all;
  for (const auto& [id, states] : _blockedCharacters) all.push_back(id);
  UnblockToons(all, reason, context);
}

const std::vector<TBlockedState>* GadgetService::TryGetCharacterBlockedStateList(const std::string& characterId) const {
  const auto blocked = _blockedCharacters.find(characterId);
  return blocked == _blockedCharacters.end() ? nullptr : &blocked->second;
}

static const char* KeyOf(TEBlockedReason reason) {
  switch (reason) {
    case TEBlockedReason::BRAWL:
      return "competitive_play_feature_name";
    case TEBlockedReason::ARENA_DEFENDERS:
    case TEBlockedReason::ARENA_EXHAUSTED_ATTACKERS:
      return "arena_feature_name";
    default:
      return "alliance_wars_feature_name";
  }
}

std::vector<std::string> GadgetService::GetBlockedReasons(const std::string& characterId) const {
  const auto* states = TryGetCharacterBlockedStateList(characterId);
  if (!states) return {};
  std::set<std::string> reasons;
  for (const TBlockedState& state : *states) reasons.insert(Localized(KeyOf(state.BlockedReason)));
  std::vector<std::string> sorted(reasons.begin(), reasons.end());
  std::ranges::sort(sorted, {}, &Engine::ToLower);
  return sorted;
}

// ---- The server has refused a change: the game didn't know that the character is blocked

void GadgetService::HandleBlockedErrorClosed() {
  RequestList([lock = UIManagerUtils::Lock(
                   true)] { Morvent::UIManager::Instance().ChangeState(CharactersStates::COLLECTION_STATS); },
              EServiceErrorGroup::Gadgets);
}

}  // namespace Quib
