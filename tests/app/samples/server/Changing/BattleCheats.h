#pragma once

namespace Quib {

struct PlayedModes;

// More cheats, for battles on their stage:
//   team campaign            from home to his team in one of FoughtModes; "team tower wall": that hero alone
//   win                      the battle goes on by itself up to its end screen
//   preparation              his alliance prepares for a war
//   place market             taps that building on the war's map
// `game` is null on his other device, for which nothing is prepared.
void TakeBattleCheats(PlayedModes* game);

}  // namespace Quib
