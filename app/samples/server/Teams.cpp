// Teams: those that players save, those that the game suggests, and the last used ones.

#include "app/samples/server/Teams.h"

#include <algorithm>

#include "app/samples/server/Inventory.h"
#include "engine/files/Crypto.h"

namespace Quib::Samples {

using namespace Client;

// Serves the calls under /team, each bound to its path by a static Endpoint. A player's own teams
// live in SavedTeams and the last used ones in UsedTeams, while suggestions and limits come from
// the authored "teams" data. Save and Delete reach the teams through Saved, which refuses a player
// who isn't allowed to save. Save then finds or adds a team for each entry and changes it in
// place.
static SavedTeams& Saved(ServerCall& call) {
  auto& saved = call.Player().Of<SavedTeams>();
  if (!saved.AreAllowed) ServerCall::Refuse(TECustomErrorType::ERROR_TEAMS_ACCESS_DENIED);
  return saved;
}

static void Evaluate(TTeamsEvaluateResponse& response) {
  const auto config = Authored<TTeamsGetConfigResponse>("teams");
  response.TeamConfig = config.Teams[0];
  response.AssetsMap = config.Teams[0].AssetsMap;
}
static const Endpoint _evaluate("/team/evaluate", &Evaluate);

static void Get(const TTeamsGetRequest& request, TTeamsGetResponse& response, ServerCall& call) {
  // Read directly and not through Saved, so that a player without access gets an answer that says
  // so and not a refusal.
  const auto& saved = call.Player().Of<SavedTeams>();
  response.CanAccessFeature = saved.AreAllowed;
  if (!saved.AreAllowed) return;
  response.PlayerTeams = saved.All;
  if (!request.WantConfig) return;
  response.Config = Authored<TTeamsGetConfigResponse>("teams");
  Evaluate(*response.Evaluate);
}
static const Endpoint _get("/team/get", &Get);

// ---- Saving

static size_t PlacesOf(ServerCall& call) {
  const int32_t level =
      call.Player().Of<Inventory>().Items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0].Level;
  const auto config = Authored<TTeamsGetConfigResponse>("teams");
  size_t places = 0;
  // The last entry that the level reaches wins, which needs the entries in ascending order. With
  // 1:3 and 10:5, level 7 has 3 places and level 12 has 5. Below the first entry there are none.
  for (const auto& [from, count] : config.Feature->SlotsByInitialLevel) {
    if (from <= level) places = size_t(count);
  }
  return places;
}

static TPlayerTeam& FindOrAdd(SavedTeams& saved, const std::string& id, ServerCall& call) {
  if (id.empty()) {
    // Only new teams count against the limit, so a player with no free place can still change
    // existing ones.
    if (saved.All.size() >= PlacesOf(call)) ServerCall::Refuse(TECustomErrorType::ERROR_TEAMS_SAVE_OUT_OF_SLOTS);
    saved.All.emplace_back().Id = Engine::Uuid();
    return saved.All.back();
  }
  const auto team = std::ranges::find(saved.All, id, [](const TPlayerTeam& one) { return std::string(one.Id); });
  if (team == saved.All.end()) ServerCall::Refuse(TECustomErrorType::ERROR_TEAMS_SAVE_INVALID, id);
  return *team;
}

static void Save(const TTeamsSaveRequest& request, TTeamsSaveResponse& response, ServerCall& call) {
  SavedTeams& saved = Saved(call);
  for (const TTeamsSaveRequestEntry& entry : request.Entries) {
    TPlayerTeam& team = FindOrAdd(saved, entry.Id, call);
    // Fields that the request leaves unset keep their saved value, so an entry may change just the
    // name.
    if (entry.Priority.IsSet()) team.Priority = int8_t(entry.Priority);
    if (entry.CharacterIds.IsSet()) team.CharacterIds = entry.CharacterIds;
    if (entry.Name.IsSet()) team.Name = entry.Name;
    if (entry.Badge.IsSet()) team.Badge = entry.Badge;
    if (entry.TeamConfigId.IsSet()) team.TeamConfigId = entry.TeamConfigId;
    response.SavedTeams.push_back(team);
  }
}
static const Endpoint _save("/team/save", &Save);

static void Delete(const TTeamsDeleteRequest& request, ServerCall& call) {
  // Ids that match no saved team are ignored.
  std::erase_if(Saved(call).All, [&](const TPlayerTeam& team) {
    return std::ranges::find(request.TeamIds, std::string(team.Id)) != request.TeamIds.end();
  });
}
static const Endpoint _delete("/team/delete", &Delete);

// ---- Last used

static void GetSince(const TPlayerTeamSinceRequest&, TPlayerTeamSinceResponse& response, ServerCall& call) {
  response = call.Player().Of<UsedTeams>().ByMode;
  // Set after the assignment, which would overwrite it.
  response.TimeNow = call.Time;
}
static const Endpoint _getSince("/team/getSince", &GetSince);

}  // namespace Quib::Samples
