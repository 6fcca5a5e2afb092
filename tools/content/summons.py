"""The summons behind shards and cards: the game finds them under their currency's name."""
import house_style as content
from campaign import COMMON_FACTIONS

SHARDS = 60
RARITIES = {"rare": 2, "elite": 3}


def summon(name, price, faction, rarity, specific=()):
    cost = {"Currency": f"currency_{name}", "Amount": price}
    pool = {
        "NewHeroesOnly": False, "Specific": list(specific), "ValidFactions": [faction], "OddsPerFaction": [1], "ValidRarities": [rarity], "OddsPerRarity": [100],
        "OutputTier": "X",
    }
    return {name: {"Cost": cost, "FallbackCost": cost, "Pool": pool, "ApplyDiscountSummonAmount": 0}}


def write():
    config = content.read("hero")
    for name, rarity in RARITIES.items():
        for faction in COMMON_FACTIONS:
            config["Summons"] |= summon(f"summon_card_{name}_{faction}", 1, faction, rarity)
    for hero in config["Heroes"]:
        data = hero["Metadata"]
        if data["Collectable"] == "true" and data["Rarity"] >= RARITIES["rare"]:
            config["Summons"] |= summon(f"shard_{hero['Id']}", SHARDS, data["Faction"], data["Rarity"], [hero["Id"]])
    content.write("hero", config)
