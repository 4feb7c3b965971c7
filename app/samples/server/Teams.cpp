// Teams: those that players save, those that the game suggests, and the last used ones.

#include "app/samples/server/Teams.h"

#include <algorithm>

#include "app/samples/server/Inventory.h"
#include "engine/files/Crypto.h"

namespace Quib::Samples {

using namespace Client;

static SavedTeams& Saved(Visit& visit) {
  auto& saved = visit.Player().Of<SavedTeams>();
  if (!saved.AreAllowed) Visit::Refuse(TECustomErrorType::ERROR_TEAMS_ACCESS_DENIED);
  return saved;
}

static void Evaluate(TTeamsEvaluateResponse& told) {
  const auto config = Authored<TTeamsGetConfigResponse>("teams");
  told.TeamConfig = config.Teams[0];
  told.AssetsMap = config.Teams[0].AssetsMap;
}
static const Answer _evaluate("/team/evaluate", &Evaluate);

static void Get(const TTeamsGetRequest& asked, TTeamsGetResponse& told, Visit& visit) {
  const auto& saved = visit.Player().Of<SavedTeams>();
  told.CanAccessFeature = saved.AreAllowed;
  if (!saved.AreAllowed) return;
  told.PlayerTeams = saved.All;
  if (!asked.WantConfig) return;
  told.Config = Authored<TTeamsGetConfigResponse>("teams");
  Evaluate(*told.Evaluate);
}
static const Answer _get("/team/get", &Get);

// ---- Saving

static size_t PlacesOf(Visit& visit) {
  const int32_t level =
      visit.Player().Of<Inventory>().Items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0].Level;
  const auto config = Authored<TTeamsGetConfigResponse>("teams");
  size_t places = 0;
  for (const auto& [from, count] : config.Feature->SlotsByInitialLevel) {
    if (from <= level) places = size_t(count);
  }
  return places;
}

static TPlayerTeam& FindOrAdd(SavedTeams& saved, const std::string& id, Visit& visit) {
  if (id.empty()) {
    if (saved.All.size() >= PlacesOf(visit)) Visit::Refuse(TECustomErrorType::ERROR_TEAMS_SAVE_OUT_OF_SLOTS);
    saved.All.emplace_back().Id = Engine::Uuid();
    return saved.All.back();
  }
  const auto team = std::ranges::find(saved.All, id, [](const TPlayerTeam& one) { return std::string(one.Id); });
  if (team == saved.All.end()) Visit::Refuse(TECustomErrorType::ERROR_TEAMS_SAVE_INVALID, id);
  return *team;
}

static void Save(const TTeamsSaveRequest& asked, TTeamsSaveResponse& told, Visit& visit) {
  SavedTeams& saved = Saved(visit);
  for (const TTeamsSaveRequestEntry& entry : asked.Entries) {
    TPlayerTeam& team = FindOrAdd(saved, entry.Id, visit);
    if (entry.Priority.IsSet()) team.Priority = int8_t(entry.Priority);
    if (entry.CharacterIds.IsSet()) team.CharacterIds = entry.CharacterIds;
    if (entry.Name.IsSet()) team.Name = entry.Name;
    if (entry.Badge.IsSet()) team.Badge = entry.Badge;
    if (entry.TeamConfigId.IsSet()) team.TeamConfigId = entry.TeamConfigId;
    told.SavedTeams.push_back(team);
  }
}
static const Answer _save("/team/save", &Save);

static void Delete(const TTeamsDeleteRequest& asked, Visit& visit) {
  std::erase_if(Saved(visit).All, [&](const TPlayerTeam& team) {
    return std::ranges::find(asked.TeamIds, std::string(team.Id)) != asked.TeamIds.end();
  });
}
static const Answer _delete("/team/delete", &Delete);

// ---- Last used

static void GetSince(const TPlayerTeamSinceRequest&, TPlayerTeamSinceResponse& told, Visit& visit) {
  told = visit.Player().Of<UsedTeams>().ByMode;
  told.TimeNow = visit.Time;
}
static const Answer _getSince("/team/getSince", &GetSince);

}  // namespace Quib::Samples
