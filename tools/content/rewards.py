"""Rewards as content/ writes them."""
from growth import TIERS


def currency(kind, amount):
    return {"Category": "currency", "Type": kind, "Amount": amount}


def item(name, amount):
    return currency(f"currency_{name}", amount)


def hero(name, tier):
    return {"Category": "hero", "Type": f"hero_{name}", "Amount": 1, "Tier": tier}


def chest(name, amount):
    return {"Category": "chest", "Type": f"chest_{name}", "Amount": amount}


def gear(tier, amount):
    return chest(f"randomgear_{TIERS[tier].lower()}", amount)


def hours(kind, count):
    """As much as gathers in so many hours, whenever the player uses it."""
    return currency(f"timeconsumable_{kind}_{count}h", 1)


def profile_exp(amount):
    return {"Category": "profile", "Type": "exp", "Amount": amount}
