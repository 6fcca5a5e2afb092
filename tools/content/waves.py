"""What comes out of the portals, which are counted from 0, left to right. A battle is a list of waves, a wave a list of groups."""
from dataclasses import dataclass

from enemies import KINDS, kind_of


@dataclass
class Group:
    enemy: str
    portals: str  # the group comes out of each of them
    quantity: int
    delay: int  # milliseconds before the first
    spawn_delay: int  # and between two


def written(plan):
    """"4 slime_nature 13" is a group: four slimes of nature from portal 1 and four from portal 3. A bar begins the next wave."""

    def group(place, text):
        quantity, enemy, portals = text.split()
        return Group(enemy, portals, int(quantity), 1500 * place, kind_of(enemy).spawn_delay)

    return [[group(place, text) for place, text in enumerate(wave.split(","))] for wave in plan.split("|")]


# The seconds that a wave takes, and its groups: which of the wave's two enemies, portals, share of the wave's health, seconds of delay.
FORMATIONS = {
    "pair": (14, [(0, "13", 1.0, 0)]),
    "line": (14, [(0, "024", 1.0, 0)]),
    "pincer": (14, [(0, "04", 0.6, 0), (1, "2", 0.4, 2)]),
    "escort": (14, [(0, "2", 0.4, 0), (1, "13", 0.6, 2)]),
    "column": (16, [(0, "2", 0.55, 0), (1, "2", 0.45, 1)]),
    "left": (14, [(0, "0", 0.45, 0), (1, "1", 0.45, 1)]),
    "right": (14, [(0, "4", 0.45, 0), (1, "3", 0.45, 1)]),
    "stairs": (16, [(0, "0", 0.35, 0), (1, "2", 0.35, 3), (0, "4", 0.35, 6)]),
    "rush": (7, [(0, "123", 0.7, 2)]),
    "ambush": (12, [(0, "1", 0.4, 0), (1, "34", 0.55, 6)]),
}
WAVE_HEALTH = 420000


def formed(formation, enemies):
    """Every formation brings about the same health, so that many rats weigh as much as a few golems."""
    seconds, groups = FORMATIONS[formation]
    wave = []
    for which, portals, share, delay in groups:
        kind = kind_of(enemies[which])
        health = kind.health + (KINDS[kind.brood[0]].health * kind.brood[1] if kind.brood else 0)
        # The fast are at the barrier sooner.
        weight = health * (kind.stats[5] / 80) ** 0.5
        quantity = max(1, round(WAVE_HEALTH * share / len(portals) / weight))
        wave.append(Group(enemies[which], portals, quantity, 1000 * delay, 100 * round(10 * (seconds - delay) / quantity)))
    return wave


def with_boss(boss, guard):
    return [Group(boss, "2", 1, 0, 4000)] + formed("pincer", [guard, guard])[:1]


def drawn(chance, count, formations, enemies, star=None):
    """Waves of which no two look alike. The star leads the last one."""
    leaders = chance.sample(enemies, min(count, len(enemies)))
    if star:
        leaders = [enemy for enemy in leaders if enemy != star][: count - 1] + [star]
    return [
        formed(formation, [leader, chance.choice([enemy for enemy in enemies if enemy != leader])])
        for formation, leader in zip(chance.sample(formations, count), leaders)
    ]


def fields(waves, level, tier):
    """As a stage has them."""
    groups = [(number, group) for number, wave in enumerate(waves, 1) for group in wave]
    rows = [
        {"Slot": int(portal), "Wave": number}
        | ({"InitialDelay": group.delay} if group.delay else {})
        | {"SpawnDelay": group.spawn_delay, "HomeTier": tier, "HomeLevel": level, "Quantity": group.quantity, "EnemyId": group.enemy}
        for number, group in groups
        for portal in group.portals
    ]
    broods = [
        {
            "OriginEnemyId": enemy, "OriginLevel": level, "OriginTier": tier, "DynamicEnemyId": f"{kind.brood[0]}_{enemy.split('_')[1]}",
            "DynamicLevel": level, "DynamicTier": tier, "Quantity": kind.brood[1], "Ability": next(iter(kind.abilities)),
        }
        for enemy in dict.fromkeys(group.enemy for _, group in groups)
        if (kind := kind_of(enemy)).brood
    ]
    return {"Waves": rows} | ({"DynamicEnemies": broods} if broods else {})
