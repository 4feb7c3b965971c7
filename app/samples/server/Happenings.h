#pragma once

namespace Quib::Samples {

class SampleServer;

// More cheats: what other players do, and what happens to the phone.
//   restart                  the game begins anew
//   heal                     nothing is refused any more
//   say 2 Hear, hear!        a message on that layer; also "ask 2 Will you?"
//   news south_back.svg      the publisher tells something, over that picture
//   thank wood 20            shows this as a reward; the player has it only by "give"
//   gifts gold 100 gems 5    they are shown, not given
//   show PRIZE_MATERIAL      a UI state over those that are there; a link goes home first
//   phone PlayGames.IsAuthenticated false   what the phone answers from now on
//   phone offline            and "phone online"
//   alliance without_him     the player was thrown out
//   alliance member resident_Tove   opens that member's page
//   phone key [              a key of its keyboard: that one opens the developers' menu
//   accounts ann             by the server's word the player's accounts elsewhere belong to that other player
//   become newcomer          at the next start the player has never played; "become veteran": has done the tutorial;
//                            "become abroad": lives outside of the EU
//   war begin                the player's alliance is in a war against the Foxes; "war full": the next one to enlist
//                            begins it; "war next": its next phase; "war move": others attack
//   boss crew_reef 900 crew_points   the player has won there, with that score and achievement
//   calendars open           and "calendars close"
//   steal                    another player takes a crate from the player's bank
//   festival crates          what the crates of today's festival bring
//   stars_for_crates 5
//   crate_points 60          what the player has done for the alliance's crate
//   bag 4                    so many gadgets have room
void TakeHappenings(SampleServer& server);

}  // namespace Quib::Samples
