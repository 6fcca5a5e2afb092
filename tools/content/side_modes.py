"""The runs through the forest, and what the gauntlet is made of."""
from rewards import currency, hours

# Runs that the campaign could ask for, but doesn't. Players begin behind them.
CAMPAIGN_RUNS = 5
FOREST_RUNS = 21


def shooter():
    """Runs past targets: what stands along the road is part of the game itself, here are its length and its prizes."""

    def run(stage_id, chapter, number, rewards):
        return {
            "Id": stage_id, "Chapter": chapter, "Stage": number, "Boss": number % 5 == 0, "EnemiesMult": 100, "EnemiesAttemptMult": 100,
            "MatchDurationSeconds": 120, "InitialEnergy": 0, "SceneId": "forest_run", "Rewards": rewards,
            # Any win brings a star. Each run can be ended with 89 heroes, the most there is room for.
            "HeroesCountToStar1": 1, "HeroesCountToStar2": 30 + 5 * (number // 5), "HeroesCountToStar3": 60 + 5 * (number // 5),
        }

    # Gold and experience in turn: one of them is always short.
    return [run(number, 1, number, []) for number in range(1, CAMPAIGN_RUNS + 1)] + [
        run(CAMPAIGN_RUNS + number, 1000, number, [hours("soft" if number % 2 else "hero-exp", 8 if number % 5 == 0 else 6), currency("hard", 10)])
        for number in range(1, FOREST_RUNS + 1)
    ]


# The gauntlet puts its waves together from these: enemies by kind and number, and how far above the stage's level.
CLUSTERS = {
    "swarm": [("rat_neutral", 16, 0), ("bat_dark", 14, 0)],
    "slimes": [("slime_nature", 11, 0), ("slime_ice", 9, 0)],
    "pack": [("wolf_fire", 10, 3), ("snake_nature", 10, 3)],
    "throwers": [("imp_fire", 10, 3), ("mushroom_nature", 9, 3)],
    "wall": [("skeleton_dark", 10, 6), ("zombie_ice", 5, 6)],
    "brutes": [("golem_electro", 3, 6), ("wolf_dark", 10, 6)],
    "ogre": [("ogre_fire", 1, 8), ("rat_fire", 14, 8)],
    "slimeboss": [("slimeboss_ice", 1, 10), ("bat_ice", 16, 10)],
}
# A wave waits for the end of the one before, and five have to fit into a battle.
CLUSTER_MILLISECONDS = 12000


def clusters():
    return {
        name: [
            {"EnemyID": enemy, "InitialDelay": 1500 * place, "SpawnDelay": CLUSTER_MILLISECONDS // quantity, "Quantity": quantity, "DeltaLevel": above, "DeltaTier": 0}
            for place, (enemy, quantity, above) in enumerate(groups)
        ]
        for name, groups in CLUSTERS.items()
    }
