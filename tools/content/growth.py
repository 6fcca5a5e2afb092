"""How a club grows: the price and worth of hero levels, gear, and the levels of the club itself."""
import house_style as content

TIERS = ["X", "C", "R", "Rx", "E", "Ex", "L", "Lx", "M", "Mx", "A", "A1", "A2", "A3", "A4", "A5"]
GEAR_TIERS = TIERS[: TIERS.index("M") + 1]
LAST_LEVEL = 240
LAST_CLUB_LEVEL = 100


def strength(level):
    """A tenth more with each of the first levels. Later ones keep a fixed share, so that a day's levels still tell.

    The last levels add little: battles multiply this by a hero's tier and health, and the product has to stay below 2^31.
    """
    if level <= 60:
        return 20 + 2 * (level - 1) + 0.02 * (level - 1) ** 2
    return strength(60) * 1.033 ** (min(level, 150) - 60) * 1.022 ** min(max(0, level - 150), 35) * 1.007 ** max(0, level - 185)


def price(level):
    """Of leaving a level, in experience."""
    return 10 * level**1.45 * (1 + (max(0, level - 20) / 35) ** 2)


def gold_price(level):
    """Clubs earn more and more gold for each point of experience, until their heroes pass level 100. So both stay short."""
    return price(level) * (1.8 + 0.8 * min(max(0, level - 40) / 60, 1))


def hero_levels():
    hero = content.read("hero")
    levels = range(1, LAST_LEVEL + 1)
    hero["LevelUpCosts"] = {
        "soft": [0] + [round(gold_price(n)) for n in levels],
        "hero-exp": [0] + [round(price(n)) for n in levels],
        "currency_dust": [0] + [0 if n % 20 else n * n // 10 - 30 for n in levels],
    }
    # Level 0 is the run through the forest.
    hero["LevelMult"] = [1] + [round(strength(n), 2) for n in levels]
    content.write("hero", hero)


# Share of health and damage by slot, and by the type of hero that wears it.
SLOTS = {"hand": (0, 100), "head": (60, 40), "body": (130, 0), "foot": (90, 20)}
TYPES = {"chaos": (0.8, 1.2), "order": (1.2, 0.8), "balance": (1.0, 1.0)}
# By tier. A whole set adds about a third to the heroes of the stages where it is found.
GEAR_STRENGTH = [1, 2, 4, 10, 26, 60, 130, 260, 450]
# By tier: what a piece counts as material, and what enhancing it takes.
GEAR_POINTS = [1, 2, 4, 6, 9, 13, 18, 25, 35]


def gear():
    config = content.read("gear")
    steps = [[0] * 5 if tier < 2 else [20 * GEAR_POINTS[tier] * (step + 1) for step in range(5)] for tier in range(len(GEAR_TIERS))]
    config["Enhancement"] = {
        "CostPerExp": {"Currency": "soft", "Amount": 10},
        "MaxLevelPerTier": [0 if tier < 2 else 5 for tier in range(len(GEAR_TIERS))],
        "PointsPerTier": [10 * value for value in GEAR_POINTS],
        "LevelUpExpPerTier": steps,
        "TotalLevelUpExpPerTier": [[sum(row[: level + 1]) for level in range(5)] for row in steps],
        "PointsPerToken": [
            {"TokenType": "currency_common_enhancement_token", "TokenPoints": 10},
            {"TokenType": "currency_rare_enhancement_token", "TokenPoints": 100},
        ],
    }
    config["Gears"] = [
        {
            "Id": f"gear_{hero_type}_{slot}_{tier + 1}",
            "Metadata": {
                "Tier": name,
                "HeroType": hero_type,
                "Slot": slot,
                "CanHaveFaction": tier >= 4,
                "Stats": [round(health * 8 * GEAR_STRENGTH[tier] * tough), round(damage * GEAR_STRENGTH[tier] * strong), 0, 0, 0, 0, 0],
            },
        }
        for tier, name in enumerate(GEAR_TIERS)
        for hero_type, (tough, strong) in TYPES.items()
        for slot, (health, damage) in SLOTS.items()
    ]
    content.write("gear", config)


def club_levels():
    config = content.read("player_level")
    config["Levels"] = list(range(LAST_CLUB_LEVEL + 1))
    config["UpgradeExps"] = [50 * round(2 * level + 0.42 * level**2.6) for level in config["Levels"]]
    config["UpgradeExps"][1] = 100
    content.write("player_level", config)
