namespace Moxa;

public static class Program
{
    public static void Main() => Console.WriteLine("Moxa");
}
