#pragma once

#include <cstdint>
#include <string>

namespace protos {
class DataStoreProductCreation;
class Product;
class StoreContent;
}  // namespace protos

namespace server {

class RouteContext;

// The player's own store. Asking for a product that isn't in it refuses the request.
protos::StoreContent& GetStore(RouteContext& context);
protos::Product& GetProduct(RouteContext& context, const std::string& productId);
// Counts a purchase; refuses the request when the product is sold out, over, or not for this player.
void TakeOneOf(RouteContext& context, protos::Product& product);

// Adds a product that is made for this player alone and offered until the given time; returns its id.
std::string AddProduct(RouteContext& context, const protos::DataStoreProductCreation& creation, std::int64_t end);

// Brings what is new in the catalogue, or newly open to the player, into their store, takes out what has left it or was
// outgrown, and renews the sections whose time has come. What a player has in their store stays as it is: a product
// that changes needs a new id.
void UpdateStore(RouteContext& context);
// Draws the products of a section anew.
void RenewSection(RouteContext& context, const std::string& sectionId);
// Puts another hero into the special deals: wherever a reward's type is "selected_hero".
void SelectSpecialDealHero(RouteContext& context, const std::string& heroKey);

}  // namespace server
