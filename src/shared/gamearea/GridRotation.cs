/*
 * Names the quarter turns and derives angles and orientation from them. The numeric value times 90
 * is the angle, so renumbering the members would change ToDegrees and ToRadians. Rotate accepts
 * only Rotate0 and Rotate90.
 */
namespace Shared.GameArea;

public enum GridRotation
{
    Rotate0 = 0,
    Rotate90 = 1,
    Rotate180 = 2,
    Rotate270 = 3,
}

public static class GridRotationExtensions
{
    extension(GridRotation rotation)
    {
        public bool IsHorizontal => rotation is GridRotation.Rotate0 or GridRotation.Rotate180;
        public bool IsVertical => rotation is GridRotation.Rotate90 or GridRotation.Rotate270;

        /// <summary>Buildings have two rotations: this returns the other one.</summary>
        public GridRotation Rotate() => rotation switch
        {
            GridRotation.Rotate0 => GridRotation.Rotate90,
            GridRotation.Rotate90 => GridRotation.Rotate0,
            _ => throw new ArgumentOutOfRangeException(nameof(rotation), $"Invalid enum value: {rotation}"),
        };

        public float ToDegrees() => (int)rotation * 90f;
        // Rotate90 gives 90 * PI / 180, about 1.571, calculated as double and narrowed at the end.
        public float ToRadians() => (float)((int)rotation * 90 * Math.PI / 180);
    }
}
