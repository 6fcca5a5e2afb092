#include <google/protobuf/empty.pb.h>

#include "foundation/json/fill.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "modules/wallet/currency_converter.h"
#include "protocol/wallet/convert_currency.pb.h"
#include "protocol/wallet/currency_types_response.pb.h"
#include "protocol/wallet/earn_currency.pb.h"
#include "server/handlers/cheats/cheats.h"
#include "server/handlers/economy/balances.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

