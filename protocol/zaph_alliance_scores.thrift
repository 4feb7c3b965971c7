// The results of an alliance's members on a boss stage, and the best characters for it.
namespace * quib.protocol.zaph_alliance_scores

// A character as it was when the score was made.
struct TBestCharacterSnapshot {
  1: optional string characterId
  2: optional i32 level
  3: optional i32 evolution
  4: optional i32 quality
  6: optional i32 promotion
  7: optional i32 power
}

struct TZaphAllianceMemberScore {
  1: optional string playerId
  2: optional list<TBestCharacterSnapshot> team
  3: optional i64 highestScore
}

struct TZaphAllianceMemberScoresRequest {
  1: optional string eventId
  2: optional string stageId
}

struct TZaphAllianceMemberScoresResponse {
  1: optional list<TZaphAllianceMemberScore> memberScores  // in ranking order
}

struct TZaphAllianceTrendingToonsResponse {
  1: optional map<string, list<string>> rankedToonsByStage  // stage id to character ids, the best first
}
