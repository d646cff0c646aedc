// What a script changes in the game itself, past the player's fingers.
//
//     open ShopPanel               goes to this panel in the way of a task's link; SigninPanel: its calendar
//     give RareEgg 3               the player gets so many of this item
//     count                        remembers what the player has
//     more / less Coin             there is more of it now, or less; without a name: of anything. An error when not
//     later 24                     so many hours pass
//     unlock                       the player knows everything, and every part of the game is open
//     level MainLine_3_12          starts this level; the player has seen its introductions
//     mode endless                 battles from now on play generated layers: "endless", or "generated" for the chapters
//     publisher login Refused      "login", "advert" or "country"; moods: src/app/publisher/Publisher.h
//
// In the running battle:
//
//     win                          it ends as won
//     round 19                     it goes on from there
//     group 4                      an endless run goes on there: the field is clear, and the next shot brings this group
//     pass TVFlash { "tvFlashParameters": { "tvFlash": 0.5 } }    sends its picture through one more pass
//     effect weather/loop 3        shows this effect over its view, for so many seconds
//     bricks                       puts one of each kind on its field
//     buff 224 0                   gives it this buff, at this level
//     upwards                      from now on each shot goes straight up by itself; picks are still the script's
#pragma once

#include <sstream>
#include <string>

/// The rest of the line is what the command needs. False, with a word on it, when there is no such command or it makes no sense now.
[[nodiscard]] bool ChangeGame(const std::string& command, std::istringstream& words);
