// Commands of a script that change the game itself, instead of touching the screen as a player does. drive/main.cpp lists all others.
//
//     open ShopPanel               opens this panel as the link of a task does; SigninPanel shows the calendar
//     give RareEgg 3               gives the player 3 of this item
//     count                        remembers how much the player has of each item
//     more / less Coin             fails unless the player has more, or less, of this item than at `count`; without a name, of any item
//     later 24                     moves all clocks 24 hours forward
//     unlock                       unlocks all levels and features, without their tutorials
//     level MainLine_3_12          starts this level, without the tutorial of the character's skill
//     mode endless                 makes battles use generated rows of bricks: "endless" for endless battles, "generated" for others
//     publisher login Refused      sets how the publisher's services answer: "login", "advert" or "country"; values: app/publisher/Publisher.h
//
// In the running battle:
//
//     win                          ends the battle with a victory
//     round 19                     makes this the current round
//     group 4                      in an endless run, clears the field; after the next shot this group of waves comes
//     pass TVFlash { "tvFlashParameters": { "tvFlash": 0.5 } }    applies only this pass of the battle's camera, with these parameters
//     effect weather/loop 3        shows this template of templates/effects over the battle for 3 seconds
//     bricks                       clears the field and puts one brick of each kind on it
//     buff 224 0                   gives the player this buff at this level, which counts from 0
//     upwards                      from now on each turn shoots straight up by itself; the script has to pick the buffs
#pragma once

#include <sstream>
#include <string>

/// Runs a command such as `give` or `level`. `words`: the rest of the script's line. Prints a message and returns false if there is no such command,
/// or if it fails.
[[nodiscard]] bool ChangeGame(const std::string& command, std::istringstream& words);
