/*
 * Keeps a rating with its time, and the commands that change it. Update has the profile replace
 * its rating with a new one, stamped with the town's current time, and Reset sets it to null. The
 * message stays in the command and isn't copied into the rating.
 */
using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.Player.Feedback;

/// <summary>How many stars the player gave the game, and when.</summary>
[ProtoContract(262)]
public class GameRating
{
    public GameRating()
    {
    }

    public GameRating(DateTime rateTime, int rating)
    {
        RatingTime = rateTime;
        Rating = rating;
    }

    [ProtoMember(1)] public DateTime RatingTime { get; private set; }
    [ProtoMember(2)] public int Rating { get; private set; }

    [ProtoContract(263)]
    [ProtoInclude(500)]
    public class Update : Command
    {
        public Update()
        {
        }

        public Update(int value, string? message)
        {
            Value = value;
            Message = message;
        }

        [ProtoMember(1)] public int Value { get; private set; }

        /// <summary>The player's comment. The rules don't use it.</summary>
        [ProtoMember(2)] public string? Message { get; private set; }

        /// <summary>
        /// Both bounds are inclusive: 1 and 5 pass, 0 and 6 don't. The constructors accept any
        /// number, so the range is only checked here.
        /// </summary>
        protected override bool Check() => Value is >= 1 and <= 5;
        protected override void Execute() => Profile.UpdateRating(Value);
    }

    [ProtoContract(265)]
    [ProtoInclude(502)]
    public class Reset : Command
    {
        protected override void Execute() => Profile.ResetRating();
    }
}
