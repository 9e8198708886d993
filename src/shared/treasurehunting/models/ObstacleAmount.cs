/*
 * Pairs an obstacle's model with its amount and compares both by value.
 */
namespace Shared.TreasureHunting.Models;

public readonly record struct ObstacleAmount(ThModModel Model, int Amount);
