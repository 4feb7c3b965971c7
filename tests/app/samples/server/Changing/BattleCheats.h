#pragma once

namespace Quib {

struct PlayedModes;

// More cheats, for battles on their stage:
//   team campaign            opens the team selection of one of FoughtModes; "team tower wall": with only that hero
//   win                      lets the battle play automatically up to its end screen
//   preparation              starts the preparation of a war for the player's alliance
//   place market             taps that building on the war's map
// `game` is null on the player's other device, where nothing is prepared.
void HandleBattleCheats(PlayedModes* game);

}  // namespace Quib
