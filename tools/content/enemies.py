"""The kinds of enemies. Each comes in every faction, as "slime_fire", and has a figure of its name."""
from dataclasses import dataclass, field

import house_style as content

FACTIONS = ["neutral", "nature", "fire", "electro", "ice", "light", "dark"]
STEADFAST = {"Stun": 60, "Freeze": 60, "Paralyze": 60, "Knockback": 100}


@dataclass
class Kind:
    stats: list  # radius, scale, health, damage, milliseconds between blows, speed, range
    abilities: dict = field(default_factory=dict)
    resists: dict = field(default_factory=dict)
    brood: tuple = ()  # the kind that its ability brings, and how many
    zigzags: bool = False
    flies: bool = False
    is_boss: bool = False
    spawn_delay: int = 1800  # milliseconds between two of a group, where no formation sets the pace

    @property
    def health(self):
        return self.stats[2]


def boss(stats, abilities=None, brood=(), zigzags=False):
    return Kind(stats, abilities or {}, STEADFAST, brood, zigzags, flies=True, is_boss=True, spawn_delay=4000)


COMMON = {
    "rat": Kind([22, 100, 9000, 750, 1400, 125, 50], spawn_delay=1100),
    "slime": Kind([30, 100, 16000, 900, 1600, 80, 50]),
    "bat": Kind([22, 100, 8400, 675, 1200, 115, 50], zigzags=True, flies=True, spawn_delay=1100),
    "mushroom": Kind([30, 100, 19000, 1050, 2500, 60, 300]),
    "snake": Kind([25, 100, 13000, 975, 1400, 105, 50], zigzags=True),
    "wolf": Kind([30, 100, 15000, 1200, 1300, 130, 50], {"SpeedBoost": "60"}, spawn_delay=1400),
    "skeleton": Kind([30, 100, 22000, 1200, 1500, 70, 50], {"PenetrationCut": "2"}),
    "imp": Kind([28, 100, 16000, 1350, 2200, 75, 350]),
    "zombie": Kind([35, 110, 36000, 1500, 1800, 50, 50], {"AutoHeal": "40"}, spawn_delay=2600),
    "golem": Kind([55, 130, 72000, 3300, 2500, 42, 50], {"Shield": "4"}, {"Knockback": 50}, spawn_delay=5000),
    "ogre": boss([80, 170, 300000, 7500, 2000, 34, 60]),
    "slimeboss": boss([90, 180, 360000, 6000, 2000, 30, 60], {"DeathSpawn": ""}, ("slime", 5)),
}
# Larger than their common kin, so that players see what is coming.
RARE = {
    "splitter": Kind([42, 145, 26000, 1300, 1600, 65, 50], {"DeathSpawn": ""}, brood=("slime", 2)),
    "viper": Kind([30, 130, 17000, 1400, 1300, 110, 50], {"SpeedBoost": "80"}, {"Slow": 80, "Poison": 100}, zigzags=True),
    "knight": Kind([38, 130, 28000, 1700, 1500, 65, 50], {"Shield": "5", "PenetrationCut": "3"}, {"Knockback": 50}),
    "vampire": Kind([30, 145, 20000, 1200, 1200, 100, 50], {"AutoHeal": "50"}, zigzags=True, flies=True),
    "sporecap": Kind([42, 145, 42000, 1500, 2500, 50, 300], {"IntervalSpawn": ""}, brood=("rat", 1)),
    "warlock": Kind([36, 135, 24000, 2300, 2200, 65, 450], {"Shield": "3"}, {"Burn": 100}),
    "direwolf": Kind([40, 135, 30000, 2000, 1300, 115, 50], {"SpeedBoost": "60"}, {"Stun": 80, "Freeze": 80, "Knockback": 80}),
    "ratking": boss([70, 280, 260000, 5000, 1600, 38, 60], {"IntervalSpawn": ""}, ("rat", 3)),
    "hydra": boss([70, 270, 260000, 5500, 1600, 40, 60], {"DeathSpawn": ""}, ("snake", 7), zigzags=True),
    "packleader": boss([70, 240, 220000, 6000, 1400, 48, 60], {"SpeedBoost": "60"}),
    "lich": boss([70, 240, 260000, 4500, 2400, 32, 400], {"IntervalSpawn": ""}, ("skeleton", 1)),
    "colossus": boss([90, 210, 340000, 9000, 2600, 28, 60], {"Shield": "20"}),
    "archimp": boss([70, 250, 250000, 6000, 2200, 36, 450], {"Shield": "8"}),
    "ghoul": boss([75, 230, 250000, 6500, 1900, 32, 60], {"AutoHeal": "40"}),
}
KINDS = COMMON | RARE


def kind_of(enemy):
    return KINDS[enemy.split("_")[0]]


def write(met):
    """Of the rare kinds only those that players meet."""
    hero = content.read("hero")
    hero["Enemies"] = [
        {
            "Id": f"{name}_{faction}",
            "Metadata": {
                "AssetKey": name, "Faction": faction, "Path": "Zigzag" if kind.zigzags else "Down", "IsBoss": kind.is_boss,
                "IsRanged": kind.stats[6] > 100, "IsCollidable": not kind.flies, "Abilities": kind.abilities, "EffectResist": kind.resists, "Stats": kind.stats,
            },
        }
        for name, kind in KINDS.items()
        for faction in FACTIONS
        if name in COMMON or f"{name}_{faction}" in met
    ]
    content.write("hero", hero)
