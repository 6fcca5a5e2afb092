"""The campaign: its chapters, what their stages give, and what gathers while a player stands before one."""
import random
from dataclasses import dataclass

import pace
import waves
from rewards import chest, currency, gear, hero, hours, item, piece, profile_exp, summed


@dataclass
class Chapter:
    country: str
    landscape: str
    stages: int
    enemies: str  # the first is the chapter's own, and comes in every other stage
    bosses: str  # of every fifth stage, and of the last
    formations: str = ""  # new ones; those of earlier chapters stay


# Their names are "chapter_name_N" in assets/strings.
CHAPTERS = [
    Chapter("ar", "forest", 10, "", ""),
    Chapter("br", "volcano", 10, "", "", "pair line pincer escort"),
    Chapter("it", "graveyard", 12, "skeleton_dark bat_dark zombie_dark rat_neutral imp_dark", "ogre_dark ratking_dark"),
    Chapter("gb", "city", 12, "golem_electro rat_electro imp_electro slime_electro bat_neutral", "ratking_electro colossus_electro", "column"),
    Chapter("co", "swamp", 14, "splitter_nature snake_nature mushroom_nature slime_dark bat_nature", "ogre_nature slimeboss_nature"),
    Chapter("no", "glacier", 14, "wolf_ice slime_ice bat_ice skeleton_ice golem_ice", "ogre_ice packleader_ice", "left right"),
    Chapter("eg", "desert", 15, "viper_fire snake_neutral skeleton_neutral imp_fire rat_fire", "ogre_fire hydra_fire"),
    Chapter("gr", "temple", 15, "knight_light skeleton_light imp_light bat_light golem_neutral", "ogre_light colossus_light", "stairs"),
    Chapter("ro", "graveyard", 16, "vampire_dark zombie_dark wolf_dark bat_dark mushroom_dark", "ratking_dark ghoul_dark"),
    Chapter("ch", "glacier", 16, "knight_ice golem_ice wolf_ice imp_ice splitter_ice", "slimeboss_ice colossus_ice", "rush"),
    Chapter("ma", "desert", 16, "warlock_fire imp_fire viper_electro skeleton_fire rat_neutral", "hydra_electro archimp_fire"),
    Chapter("nl", "city", 16, "sporecap_electro rat_electro knight_electro slime_electro wolf_neutral", "colossus_electro ratking_electro", "ambush"),
    Chapter("ie", "swamp", 16, "sporecap_nature splitter_dark viper_nature zombie_nature mushroom_nature", "ghoul_nature hydra_nature"),
    Chapter("is", "glacier", 16, "direwolf_ice vampire_ice wolf_ice warlock_ice snake_ice", "packleader_ice lich_ice"),
    Chapter("mx", "temple", 17, "warlock_light knight_light viper_light golem_light bat_light", "colossus_light archimp_light"),
    Chapter("jp", "city", 17, "direwolf_electro warlock_electro splitter_electro bat_electro golem_electro", "packleader_electro archimp_electro"),
    Chapter("ca", "forest", 17, "direwolf_nature sporecap_fire zombie_nature viper_nature golem_nature", "slimeboss_fire packleader_nature"),
    Chapter("cl", "volcano", 17, "splitter_fire warlock_fire golem_fire vampire_fire direwolf_fire", "archimp_fire colossus_fire"),
    Chapter("tr", "desert", 17, "knight_dark viper_dark vampire_dark warlock_dark zombie_neutral", "ghoul_dark lich_dark"),
    Chapter("pt", "temple", 17, "knight_light direwolf_dark warlock_ice sporecap_nature splitter_fire viper_electro", "hydra_dark lich_light"),
]

# The first two chapters teach, one new enemy at a time.
WRITTEN = [
    "8 slime_nature 1 | 6 slime_nature 02 | 10 slime_nature 1",
    "6 slime_nature 13 | 8 rat_neutral 024",
    "8 rat_neutral 13 | 8 slime_nature 024 | 10 rat_neutral 2",
    "8 slime_nature 13 | 6 mushroom_nature 2, 8 rat_neutral 04 | 8 slime_nature 123",
    "10 rat_nature 024 | 6 mushroom_nature 13 | 1 ogre_nature 2, 6 slime_nature 04",
    "8 snake_nature 13 | 8 slime_electro 024 | 6 mushroom_nature 04, 10 rat_neutral 2",
    "10 rat_electro 01234 | 8 snake_nature 13 | 6 skeleton_neutral 024",
    "8 skeleton_neutral 13 | 8 mushroom_nature 04, 10 snake_nature 2 | 12 rat_electro 0123",
    "10 wolf_nature 13 | 8 skeleton_neutral 024 | 8 wolf_nature 0134, 6 mushroom_electro 2",
    "10 slime_nature 01234 | 8 wolf_nature 13, 6 mushroom_nature 2 | 1 slimeboss_nature 2, 8 rat_nature 04",
    "10 imp_fire 13 | 10 slime_fire 024 | 12 rat_fire 0134",
    "10 bat_fire 024 | 8 imp_fire 13, 10 slime_fire 2 | 12 bat_fire 0134",
    "8 zombie_neutral 13 | 10 imp_fire 024 | 10 zombie_neutral 2, 12 bat_fire 04",
    "12 wolf_fire 13 | 8 skeleton_fire 024, 8 imp_fire 13 | 10 wolf_fire 01234",
    "10 skeleton_fire 024 | 10 imp_fire 13 | 1 ogre_fire 2, 12 rat_fire 0134",
    "10 snake_ice 01234 | 8 zombie_fire 13 | 10 bat_ice 024, 8 imp_fire 13",
    "3 golem_fire 13 | 12 wolf_fire 024 | 4 golem_fire 2, 10 imp_fire 04",
    "12 bat_ice 01234 | 10 skeleton_ice 13, 8 mushroom_ice 2 | 4 golem_fire 13, 12 snake_ice 04",
    "12 wolf_ice 024 | 10 zombie_fire 13, 8 imp_fire 04 | 4 golem_ice 13, 12 bat_fire 024",
    "12 imp_fire 01234 | 5 golem_fire 13, 10 wolf_fire 04 | 1 ogre_fire 1, 1 ogre_ice 3, 12 bat_fire 024",
]

# What the first victories bring besides money: the team that the tutorial sets up, the first gear, and at the first chapter's end the first summons.
FIRST_REWARDS = {
    1: [hero("fir_meteorite", "R")],  # the tutorial points at the strongest of three
    3: [hero("ice_frostnova", "R"), piece("order_hand_2", "C")],  # and has her put it on
    4: [hero("fir_flamesphere", "R")],
    5: [gear(1, 3)],
    6: [hero("ele_bolt", "R")],
    8: [gear(1, 3)],
    10: [item("scroll_hero_common", 11), currency("hard", 200)],  # one for the lesson, and the ten that promise an elite
    13: [gear(2, 4)],
    15: [item("scroll_hero_faction", 10)],
    18: [chest("gearset_r_chaos", 2)],
    20: [item("scroll_hero_common", 10), currency("hard", 300)],
}
COMMON_FACTIONS = ["nature", "fire", "electro", "ice"]
TYPES = ["balance", "chaos", "order"]


def prizes(number, chapter, place, is_last):
    if number <= len(WRITTEN):
        return FIRST_REWARDS.get(number, [])
    faction = COMMON_FACTIONS[chapter % 4]
    if is_last:
        gear_set = "r" if chapter < 6 else "e" if chapter < 12 else "l" if chapter < 17 else "m"
        return [item(f"summon_card_elite_{faction}", 1), item("scroll_hero_common", 3), chest(f"gearset_{gear_set}_{TYPES[chapter % 3]}", 1)]
    return {
        3: [hours("soft", 2 if chapter < 10 else 6)],
        5: [item(f"summon_card_rare_{faction}", 1), item("resonating_crystal_coin", 50)],
        8: [hours("hero-exp", 2 if chapter < 10 else 6)],
        10: [gear(pace.gear_tier(number), 2), item(f"treasure_chest_{1 + chapter // 8}", 1)],
        13: [hours("dust", 2 if chapter < 10 else 6)],
        15: [item("scroll_stargazing", 2)],
    }.get(place, [])


def idle_rewards(number):
    income = 12 + 2 * number + 0.004 * number**2
    rewards = [
        currency("soft", round(2 * income)) | {"Cooldown": 60},
        currency("hero-exp", round(income) + 2) | {"Cooldown": 60},
        profile_exp(1 + number // 8) | {"Cooldown": 60},
        item("dust", 1 + number // 25) | {"Cooldown": 1200},
    ]
    if pace.gear_tier(number):
        rewards.append(gear(pace.gear_tier(number), 1) | {"Cooldown": 14400})
    # Only while the king's road runs.
    rewards.append(item("kings_road_coin", 1) | {"Cooldown": 2400})
    return rewards


def battle(mode, stage_id, step, landscape, plan):
    """What stages of all modes have. The step is the stage of the campaign whose team it is made for."""
    return {
        "Boss": any(waves.kind_of(group.enemy).is_boss for wave in plan for group in wave), "EnemiesMult": pace.enemies_mult(mode, stage_id, step),
        "EnemiesAttemptMult": 100, "MatchDurationSeconds": 180, "InitialEnergy": 30, "SceneId": landscape,
    } | waves.fields(plan, pace.level(step), pace.hero_tier(step))


def plan_of(number, chapter, place, formations):
    if number <= len(WRITTEN):
        return waves.written(WRITTEN[number - 1])
    chance = random.Random(number)
    enemies = chapter.enemies.split()
    lesser, greater = chapter.bosses.split()
    if place == chapter.stages or place % 5 == 0 and place < chapter.stages - 2:
        return waves.drawn(chance, 2, formations, enemies) + [waves.with_boss(greater if place == chapter.stages else lesser, chance.choice(enemies[1:]))]
    return waves.drawn(chance, 3, formations, enemies, star=enemies[0] if place % 2 else None)


def stages():
    result = []
    formations = []
    for chapter_number, chapter in enumerate(CHAPTERS, 1):
        formations += chapter.formations.split()
        for place in range(1, chapter.stages + 1):
            number = len(result) + 1
            rewards = [currency("soft", 200 + 60 * number), currency("hero-exp", 120 + 35 * number), profile_exp(20 + 2 * number), currency("hard", 20 if chapter_number < 3 else 10)]
            rewards += prizes(number, chapter_number, place, place == chapter.stages)
            result.append(
                {"Id": number, "Chapter": chapter_number, "Stage": place}
                | battle("CampaignStages", number, number, chapter.landscape, plan_of(number, chapter, place, formations))
                | {"Rewards": summed(rewards), "TimerRewards": idle_rewards(number)}
            )
    return result


def chapters():
    return {"Chapters": [{"Number": number, "Country": chapter.country} for number, chapter in enumerate(CHAPTERS, 1)]}
