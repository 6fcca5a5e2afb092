#!/usr/bin/env python3
"""Works out the regular tables of content/: levels, gear, enemies, summons by shards and cards, chapters and every stage.

Change the rules in the files beside this one, run it, and look at the difference; everything else in content/ is written by
hand and stays as it is. After a change of waves, enemies or heroes, `balance.py` measures the stages anew.
"""
import campaign
import enemies
import growth
import house_style as content
import side_modes
import summons
import towers


def write():
    growth.hero_levels()
    growth.gear()
    growth.club_levels()
    summons.write()
    battles = {"CampaignStages": campaign.stages(), "WorldTowerStages": towers.world(), "FactionTowerStages": towers.factions()}
    enemies.write({row["EnemyId"] for stages in battles.values() for stage in stages for row in stage["Waves"]})
    content.write("chapters", campaign.chapters())
    content.write("stages", battles | {"ShooterStages": side_modes.shooter(), "EnemyClusters": side_modes.clusters()})


if __name__ == "__main__":
    write()
