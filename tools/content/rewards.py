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


def piece(name, tier):
    """One certain piece of gear."""
    return {"Category": "gear", "Type": f"gear_{name}", "Amount": 1, "Tier": tier}


def hours(kind, count):
    """As much as gathers in so many hours, whenever the player uses it."""
    return currency(f"timeconsumable_{kind}_{count}h", 1)


def profile_exp(amount):
    return {"Category": "profile", "Type": "exp", "Amount": amount}


def summed(rewards):
    """One tile for each currency."""
    result = []
    for reward in rewards:
        same = next((other for other in result if reward["Category"] == "currency" and other["Type"] == reward["Type"]), None)
        if same:
            same["Amount"] += reward["Amount"]
        else:
            result.append(dict(reward))
    return result
