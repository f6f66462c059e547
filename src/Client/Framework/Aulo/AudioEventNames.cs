using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>Asks which events a bank has. They are there when the part has been set up.</summary>
public sealed class AudioEventNames(string bankName) : AudioPart
{
    public string BankName { get; set; } = bankName;
    public string[] EventNames { get; set; } = [];

    protected override void AddInitializeJob(SerializeJob chain) =>
        chain.AddJob(new AsyncAuloJob("GetEventNames", waiter => AuloFunction.GetEventNames(BankName, answer =>
        {
            if (answer.Result != 0) AuloLogger.LogWarning($"AuloFunction.GetEventNames failed. BankName: {BankName} Result: {answer.Result}");
            EventNames = answer.Events;
            waiter.Finalized(answer.Result);
        })), false);
}
