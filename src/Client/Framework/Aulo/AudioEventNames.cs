using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>Asks the audio server for the names of all sounds in a bank. <see cref="EventNames"/> is empty until the server has answered.</summary>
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
        })), isForcedJob: false);
}
